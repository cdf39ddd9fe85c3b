import { toKebabCase } from './to-kebab-case';

/** Pickers know dates to the minute. */
const comparable = (value: unknown) => {
  if (value instanceof Date) return Math.floor(value.getTime() / 60_000);
  return typeof value === 'object' && !(value instanceof Blob) ? JSON.stringify(value) : value;
};

const isSame = (one: unknown, other: unknown) => comparable(one) === comparable(other);

/** Those fields that are no longer as they were. */
export const changedFields = <Fields extends object>(now: Fields, before: Fields) =>
  Object.fromEntries(
    Object.entries(now).filter(([name, value]) => !isSame(value, before[name as keyof Fields])),
  ) as Partial<Fields>;

/** The server stores texts without the blanks around them, and addresses with hyphens. */
const isStoredAs = (sent: unknown, stored: unknown) =>
  typeof sent === 'string' && typeof stored === 'string'
    ? [sent.trim(), toKebabCase(sent)].includes(stored.trim())
    : isSame(sent, stored);

/** What somebody else has stored since `before`, in fields that the user has changed as well. */
export function othersChanges<Fields extends object>(
  changes: Partial<Fields>,
  before: Fields,
  stored: Fields,
): unknown[] {
  return Object.entries(changes)
    .map(([name, value]) => {
      const field = name as keyof Fields;
      return { value, before: before[field], other: stored[field] };
    })
    .filter(({ value, before, other }) => !isStoredAs(before, other) && !isStoredAs(value, other))
    .map(({ other }) => other);
}
