import type { Person } from './people.ts';

/** Who and what the platform already has, by number. */
export interface Known {
  readonly people: Readonly<Record<Person, number>>;
  /** By title. */
  readonly games: ReadonlyMap<string, { readonly id: number; readonly developer: Person }>;
}

/** A name as it stands in addresses. */
export const addressWord = (name: string) =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-');
