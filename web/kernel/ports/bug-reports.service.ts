/*
 * Contract for filing a bug report, whose text must be non-empty, and deleting one by id.
 */
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';

export abstract class BugReportsService extends Port {
  abstract delete(id: number): Promise<void>;
  abstract create(bug: NonEmptyString): Promise<void>;
}
