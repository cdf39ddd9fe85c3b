import { guard } from '@kernel/domain/guard';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { AdminGame } from './admin.records';

/** Reads the JSON text that administrators type, into the fields that the server stores. */
export function parseRequirements(text: string): AdminGame['requirements'] {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    value = undefined;
  }
  const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value);
  guard('requirements must be a JSON record, such as {"storage": "1 GB"}', isRecord);
  const typed = value as Record<string, unknown>;
  return Object.fromEntries(
    Object.keys(NO_REQUIREMENTS).map((name) => [name, String(typed[name] ?? '')]),
  );
}
