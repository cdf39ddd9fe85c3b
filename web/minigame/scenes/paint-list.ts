/*
 * Paints menu entries and centred lines of text for the scenes, and leaves cursor movement and
 * touches to the rules.
 */
import type { ListMenu } from '../rules/list-menu.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { AMBER, RED } from './colours.ts';

/** Entries one below the other, with the heart beside the chosen one. */
export function paintList(pictures: Pictures, { items, cursor }: ListMenu): void {
  items.forEach(({ text, x, y }, index) => {
    const isChosen = index === cursor;
    pictures.text('DefaultFont', text, x, y, 2, isChosen ? AMBER : '');
    if (isChosen) pictures.sprite('PlayerHeart', 'Default', 0, x - 20, y + 12, 1, RED);
  });
}

export function paintCentred(
  pictures: Pictures,
  text: string,
  y: number,
  colour: string,
  size = 2,
): void {
  // Measured at the size it is drawn in: a text 200 wide starts at 220 on the 640 wide picture.
  const x = 320 - pictures.textWidth('DefaultFont', text, size) / 2;
  pictures.text('DefaultFont', text, x, y, size, colour);
}
