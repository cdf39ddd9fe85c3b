import { guard } from '@kernel/domain/guard';
import type { AdminGame } from './admin.records';

/** Reads the JSON text that administrators type. */
export function parseRequirements(text: string): AdminGame['requirements'] {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    value = undefined;
  }
  const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value);
  guard('requirements must be a JSON record, such as {"storage": "1 GB"}', isRecord);
  return value as AdminGame['requirements'];
}
