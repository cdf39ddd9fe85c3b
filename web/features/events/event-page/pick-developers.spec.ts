/*
 * Checks that the choice of people holds no repeats, comes out the same for the same chance, and
 * shrinks to fit when there are fewer people than places.
 */
import type { EventGame } from '@kernel/records/event';
import { pickDevelopers } from './pick-developers';

const person = (id: number) => ({ id, name: `${id}`, avatar: '' });
const game = (developer: number, ...collaborators: number[]) =>
  ({ developer: person(developer), collaborators: collaborators.map(person) }) as EventGame;

describe('pickDevelopers', () => {
  // Person 1 stands here three times, yet six different ids remain, more than the four places.
  const games = [game(1, 2), game(3, 1), game(1), game(4, 5, 6)];
  const pick = (chance: number) => pickDevelopers(games, chance).map(({ id }) => id);

  it('picks four different people, the same ones for the same chance', () => {
    expect(new Set(pick(0.3)).size).toBe(4);
    expect(pick(0.3)).toEqual(pick(0.3));
    // Fifty chances from 0 to 0.98 must between them reach all six ids, collaborators included.
    const picked = new Set(Array.from({ length: 50 }, (_, index) => pick(index / 50)).flat());
    expect(picked).toEqual(new Set([1, 2, 3, 4, 5, 6]));
  });

  it('picks fewer where there are fewer', () => {
    expect(pickDevelopers([game(1), game(1, 2)], 0.7)).toHaveLength(2);
    expect(pickDevelopers([], 0.7)).toEqual([]);
  });
});
