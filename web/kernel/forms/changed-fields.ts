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

/** The server stores texts trimmed, names with single blanks, and addresses with hyphens. */
const isStoredAs = (sent: unknown, stored: unknown) =>
  typeof sent === 'string' && typeof stored === 'string'
    ? [sent.trim(), sent.trim().replace(/\s+/g, ' '), toKebabCase(sent)].includes(stored.trim())
    : isSame(sent, stored);

/** Those of the fields whose names `others` has, too. */
export const fieldsIn = <Fields extends object>(fields: Fields, others: object) =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => name in others)) as Partial<Fields>;

/**
 * What somebody else has stored since `before`, in fields that the user has changed as well. What
 * the user has sent without hearing an answer may be stored, too.
 */
export function othersChanges<Fields extends object>(
  changes: Partial<Fields>,
  before: Fields,
  unheard: Partial<Fields>,
  stored: Fields,
): unknown[] {
  return (Object.keys(changes) as (keyof Fields)[])
    .filter((name) => {
      const own = [before[name], changes[name], ...(name in unheard ? [unheard[name]] : [])];
      return !own.some((value) => isStoredAs(value, stored[name]));
    })
    .map((name) => stored[name]);
}
