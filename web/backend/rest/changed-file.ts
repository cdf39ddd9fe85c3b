import { DomainError } from '@kernel/domain/domain-error';

/** Browsers don't read a file any more that has changed or gone since the user chose it. */
class ChangedFileError extends DomainError {
  constructor({ name }: File) {
    super(
      $localize`:@@backend.changedFile:The file "${name}:file:" has changed since you chose it. Choose it again.`,
    );
  }
}

const isReadable = (file: File): Promise<boolean> =>
  file
    .slice(0, 1)
    .arrayBuffer()
    .then(
      () => true,
      () => false,
    );

/** Such a file looks like a broken line to whoever sends it. Nothing when all can be read. */
export async function findChangedFile(
  values: Iterable<unknown> = [],
): Promise<DomainError | undefined> {
  for (const value of values) {
    if (value instanceof File && !(await isReadable(value))) return new ChangedFileError(value);
  }
  return undefined;
}
