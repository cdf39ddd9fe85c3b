import type { EventGame } from '@kernel/records/event';
import type { UserRef } from '@kernel/records/user';

const PLACES = 4;

/**
 * Some of the people behind the games, in an order that `chance`, a number from 0 to 1, decides.
 * The same chance gives the same order wherever the page is drawn.
 */
export function pickDevelopers(games: readonly EventGame[], chance: number): UserRef[] {
  const people = [
    ...games.map(({ developer }) => developer),
    ...games.flatMap(({ collaborators = [] }) => collaborators),
  ];
  const place = ({ id }: UserRef) => Math.sin(id * 1000 * (1 + chance));
  const shuffled = people.toSorted((a, b) => place(a) - place(b));
  return [...new Map(shuffled.map((person) => [person.id, person])).values()].slice(0, PLACES);
}
