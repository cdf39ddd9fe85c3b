import type { Item } from './fight.ts';

/** Kind 0 is food. */
export const ITEM_TABLE: readonly Item[] = [
  { kind: 0, hp: 90, messageName: 'Pixel Pie', menuName: 'Pixel Pie' },
  { kind: 0, hp: 45, messageName: 'Game Jam', menuName: 'Game Jam' },
  { kind: 0, hp: 30, messageName: 'Cookie', menuName: 'Cookie' },
  { kind: 0, hp: 20, messageName: 'Bug Biscuit', menuName: 'Bug Biscuit' },
];

/** What the player starts with, by position in the table. */
export const STARTING_INVENTORY: readonly number[] = [0, 1, 1, 2, 2, 2, 3, 3];
