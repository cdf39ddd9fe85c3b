import { ATTACKS } from './attacks.ts';
import { runListMenu, type ListMenu, type Tap } from './list-menu.ts';
import { isPressed, type VPad } from './pad.ts';

export interface MainMenu {
  readonly home: ListMenu;
  readonly practice: ListMenu;
  page: 'home' | 'practice';
  /** What went wrong with the player's own file. */
  message: string;
}

export type MenuChoice =
  | { readonly does: 'fight' | 'choose-file' }
  | { readonly does: 'practise'; readonly attack: number };

const HOME = ['Start the fight', 'Try one attack', 'Play your own script'];
const PRACTICE_ROWS = 13;
const PRACTICE_COLUMNS_AT = [56, 352];

export function newMainMenu(): MainMenu {
  return {
    page: 'home',
    message: '',
    home: {
      rows: HOME.length,
      cursor: 0,
      items: HOME.map((text, index) => ({ text, x: 88, y: 248 + index * 40, width: 330 })),
    },
    practice: {
      rows: PRACTICE_ROWS,
      cursor: 0,
      items: [...ATTACKS.map(({ title }) => title), 'Back'].map((text, index) => ({
        text,
        x: PRACTICE_COLUMNS_AT[Math.floor(index / PRACTICE_ROWS)] ?? 0,
        y: 66 + (index % PRACTICE_ROWS) * 29,
        width: 280,
      })),
    },
  };
}

export function runMainMenu(
  menu: MainMenu,
  pad: VPad,
  tap: Tap,
  sounds: string[],
): MenuChoice | null {
  if (menu.page === 'practice') {
    const chosen = runListMenu(menu.practice, pad, tap, sounds);
    if (isPressed(pad, 'cancel') || chosen === ATTACKS.length) menu.page = 'home';
    else if (chosen >= 0) return { does: 'practise', attack: chosen };
    return null;
  }
  const chosen = runListMenu(menu.home, pad, tap, sounds);
  if (chosen >= 0) menu.message = '';
  if (chosen === 0) return { does: 'fight' };
  if (chosen === 1) menu.page = 'practice';
  return chosen === 2 ? { does: 'choose-file' } : null;
}
