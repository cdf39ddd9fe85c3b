import { isPressed, type VPad } from './pad.ts';

/** Where a finger or the mouse just touched the picture, if it did. */
export type Tap = { readonly x: number; readonly y: number } | null;

/** Where an entry stands, for a finger. */
export interface Area {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  /** That of a line of text unless given. */
  readonly height?: number;
}

interface ListItem extends Area {
  readonly text: string;
}

/** A menu outside the battle: entries in columns, one of them under the heart. */
export interface ListMenu {
  readonly items: readonly ListItem[];
  /** Entries in a column. */
  readonly rows: number;
  cursor: number;
}

const ITEM_HEIGHT = 29;

/** The entry that a finger meant, which may have come down beside the text; or -1. */
export function itemAt(items: readonly Area[], tap: NonNullable<Tap>): number {
  const distance = ({ y, height = ITEM_HEIGHT }: Area) => Math.abs(tap.y - (y + height / 2));
  const [nearest] = items
    .filter(({ x, width }) => tap.x >= x - 32 && tap.x <= x + width)
    .filter((item) => distance(item) < (item.height ?? ITEM_HEIGHT))
    .sort((one, other) => distance(one) - distance(other));
  return nearest ? items.indexOf(nearest) : -1;
}

function moved({ cursor, rows, items }: ListMenu, pad: VPad): number {
  const down = Number(isPressed(pad, 'down')) - Number(isPressed(pad, 'up'));
  if (down !== 0) return (cursor + down + items.length) % items.length;
  const across = Number(isPressed(pad, 'right')) - Number(isPressed(pad, 'left'));
  const to = cursor + across * rows;
  return across !== 0 && to >= 0 && to < items.length ? to : cursor;
}

/** Moves the cursor; answers with the entry that was chosen, or -1. */
export function runListMenu(menu: ListMenu, pad: VPad, tap: Tap, sounds: string[]): number {
  const tapped = tap ? itemAt(menu.items, tap) : -1;
  const cursor = tapped >= 0 ? tapped : moved(menu, pad);
  if (cursor !== menu.cursor) sounds.push('menucursor');
  menu.cursor = cursor;
  if (tapped < 0 && !isPressed(pad, 'confirm')) return -1;
  sounds.push('menuselect');
  return cursor;
}
