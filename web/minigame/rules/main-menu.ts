/*
 * Turns a frame of input into a choice, from the home list or from pages of attacks. The open page
 * alone decides which list is run. Each list keeps its own cursor, so a page opened again stands
 * where it was left. A choice goes back to the caller to act on, while moving between lists is
 * settled here and answers null.
 */
import { ATTACKS } from './attacks.ts';
import { runListMenu, type ListMenu, type Tap } from './list-menu.ts';
import { isPressed, type VPad } from './pad.ts';

export interface MainMenu {
  readonly home: ListMenu;
  /** Attacks to choose from, page by page. */
  readonly practice: readonly ListMenu[];
  /** The open page of `practice`, if one is open. */
  page: number | null;
  /** What went wrong with the player's own file. */
  message: string;
}

export type MenuChoice =
  | { readonly does: 'fight' | 'choose-file' }
  | { readonly does: 'practise'; readonly attack: number };

const HOME = ['Start the fight', 'Try one attack', 'Play your own script'];
/** Few enough for fingers: phones show the picture at little more than half its size. */
const ATTACKS_ON_A_PAGE = 14;
/**
 * With More and Back a full page has 16 entries, which fill two columns of 8.
 */
const PRACTICE_ROWS = 8;
const PRACTICE_COLUMNS_AT = [56, 352];

function practicePage(first: number): ListMenu {
  const attacks = ATTACKS.slice(first, first + ATTACKS_ON_A_PAGE);
  return {
    rows: PRACTICE_ROWS,
    cursor: 0,
    items: [...attacks.map(({ title }) => title), 'More', 'Back'].map((text, index) => ({
      text,
      x: PRACTICE_COLUMNS_AT[Math.floor(index / PRACTICE_ROWS)] ?? 0,
      y: 76 + (index % PRACTICE_ROWS) * 48,
      width: 280,
    })),
  };
}

export function newMainMenu(): MainMenu {
  return {
    page: null,
    message: '',
    home: {
      rows: HOME.length,
      cursor: 0,
      items: HOME.map((text, index) => ({ text, x: 88, y: 248 + index * 40, width: 330 })),
    },
    practice: [practicePage(0), practicePage(ATTACKS_ON_A_PAGE)],
  };
}

export function runMainMenu(
  menu: MainMenu,
  pad: VPad,
  tap: Tap,
  sounds: string[],
): MenuChoice | null {
  if (menu.page !== null) {
    const list = menu.practice[menu.page]!;
    const chosen = runListMenu(list, pad, tap, sounds);
    // More and Back stand last: after 14 attacks they are 14 and 15, and any smaller index is an
    // attack.
    const more = list.items.length - 2;
    if (isPressed(pad, 'cancel') || chosen > more) menu.page = null;
    else if (chosen === more) menu.page = (menu.page + 1) % menu.practice.length;
    else if (chosen >= 0) {
      // Entry 3 of page 1 is attack 1 * 14 + 3 = 17.
      return { does: 'practise', attack: menu.page * ATTACKS_ON_A_PAGE + chosen };
    }
    return null;
  }
  const chosen = runListMenu(menu.home, pad, tap, sounds);
  if (chosen >= 0) menu.message = '';
  if (chosen === 0) return { does: 'fight' };
  if (chosen === 1) menu.page = 0;
  return chosen === 2 ? { does: 'choose-file' } : null;
}
