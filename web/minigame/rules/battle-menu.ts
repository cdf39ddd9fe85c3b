/*
 * Drives the menu between two attacks. `BattleMenuEnable` opens it, `MenuBattle` fills in the
 * buttons, and each confirmed entry names the entry point to call next, until one closes the menu
 * and leads to `StartAttack` or the strike. MenuCursorStack remembers the way: its bottom level is
 * the button row, confirm adds a level, and cancel drops one and calls the `back` name stored
 * there. `runBattleMenu` handles texts, input, item pages and the heart, in that order, once a
 * frame.
 */
import { call, type EntryPoint } from './entry-points.ts';
import {
  MENU_BOX,
  MODE_NORMAL,
  MODE_SINGLE,
  removeWhere,
  type Fight,
  type MenuEntry,
  type MenuLevel,
} from './fight.ts';
import { LINES } from './lines.ts';
import { isPressed } from './pad.ts';
import { newText, runTexts, showInfo } from './texts.ts';

/** The menu is closed: the boss attacks, a text ends the turn, or the player aims. */
const CLOSED = 0;
/**
 * The zone is being resized to the menu box: the heart already sits on its button, but input waits
 * for `MenuBattle`.
 */
const RETURNING = 1;
const BUTTONS_ACTIVE = 2;
const SUBMENU_ACTIVE = 3;

export const BATTLE_BUTTONS = [
  { name: 'UIFight', x: 32, calls: 'MenuFight' },
  { name: 'UIAct', x: 184, calls: 'MenuAct' },
  { name: 'UIItem', x: 344, calls: 'MenuItem' },
  { name: 'UIMercy', x: 496, calls: 'MenuMercy' },
] as const;
export const BUTTONS_Y = 432;
const FIGHT_BUTTON = 0;
const ITEM_BUTTON = 2;
const ITEMS_ON_A_PAGE = 4;
const PAGE_WIDTH = 640;

export function currentLevel({ MenuCursorStack }: Fight): MenuLevel {
  return MenuCursorStack.at(-1)!;
}

export function chosenButton({ MenuCursorStack }: Fight): number {
  return MenuCursorStack[0]!.cursor;
}

function clearMenu(fight: Fight): void {
  fight.entries.length = 0;
  removeWhere(fight.texts, ({ font }) => font === 'DefaultFont');
}

/**
 * Expects the new level on the stack already, since `back` is written to the top one. `confirm`
 * pushes it beforehand; after a cancel the parent is on top and gets its own `back` again.
 */
function openSubmenu(fight: Fight, back: string): void {
  clearMenu(fight);
  call(fight, 'MenuBackAction', back);
  fight.MenuState = SUBMENU_ACTIVE;
}

/** Closes the menu: what follows is no longer the player's choice. */
function endChoice(fight: Fight): void {
  clearMenu(fight);
  fight.MenuState = CLOSED;
  fight.heart.visible = false;
}

function addEntry(fight: Fight, x: number, y: number, index: number, text: string, calls: string) {
  fight.entries.push({ x, y, index, text, calls, isButton: false });
}

/** Where the cursor goes from an entry: buttons lie in a row, items in two columns on pages. */
function moveCursor(fight: Fight, from: number): number {
  const { pad, entries } = fight;
  const count = entries.length;
  const across = Number(isPressed(pad, 'right')) - Number(isPressed(pad, 'left'));
  const down = Number(isPressed(pad, 'down')) - Number(isPressed(pad, 'up'));
  if (entries[0]?.isButton) return (from + across + count) % count;

  let to = from;
  if (across !== 0) {
    // Slots 0 1 over 2 3 make a page, so odd slots are the right column. Crossing the edge keeps
    // the row: from 3 to the right is 3 + 3 = 6, from 4 to the left is 4 - 3 = 1.
    const leavesPage = across > 0 ? from % 2 === 1 : from % 2 === 0;
    to = from + across * (leavesPage ? ITEMS_ON_A_PAGE - 1 : 1);
    // A page with a single row is entered in that row.
    if (to >= count && leavesPage && from < ITEMS_ON_A_PAGE) to = ITEMS_ON_A_PAGE;
  } else if (down !== 0) {
    to = from + 2 * down;
    // Down from 2 would be 4, which lies on the next page, and up from 0 would be -2; both stay
    // put.
    if (Math.floor(to / ITEMS_ON_A_PAGE) !== Math.floor(from / ITEMS_ON_A_PAGE)) to = from;
  }
  const isNewPageOrSame = to >= 0 && to < count;
  return isNewPageOrSame ? to : from;
}

function confirm(fight: Fight, entry: MenuEntry): void {
  const state = fight.MenuState;
  fight.sounds.push('menuselect');
  // Pushed before the call, because a submenu writes its `back` into this level.
  fight.MenuCursorStack.push({ cursor: 0, back: '' });
  call(fight, entry.calls);
  // An entry that opened nothing leaves the cursor where it was.
  if (state === BUTTONS_ACTIVE && fight.MenuState === BUTTONS_ACTIVE) fight.MenuCursorStack.pop();
}

function runMenu(fight: Fight): void {
  const level = currentLevel(fight);
  const cursor = moveCursor(fight, level.cursor);
  if (cursor !== level.cursor) {
    level.cursor = cursor;
    fight.sounds.push('menucursor');
  }
  if (isPressed(fight.pad, 'confirm')) {
    const entry = fight.entries.find(({ index }) => index === level.cursor);
    if (entry) confirm(fight, entry);
  } else if (isPressed(fight.pad, 'cancel') && level.back) {
    // `level` still refers to the dropped level, so its `back` can be called below.
    fight.MenuCursorStack.pop();
    fight.sounds.push('menucursor');
    call(fight, level.back);
  }
}

/** Keeps the page with the cursor on the screen, and its number in the label. */
function turnItemPage(fight: Fight): void {
  const { cursor } = currentLevel(fight);
  const x = fight.entries.find(({ index }) => index === cursor)?.x ?? 0;
  // Slot 4 starts at 704, beyond the screen, so everything moves left by 640; slot 1 then lies at
  // -320, and returning to it moves everything right again.
  const shift = x > PAGE_WIDTH ? -PAGE_WIDTH : x < 0 ? PAGE_WIDTH : 0;
  if (shift !== 0) for (const entry of fight.entries) entry.x += shift;
  const label = fight.texts.find(({ Role }) => Role === 'Page');
  if (label) label.FullText = `PAGE ${Math.floor(cursor / ITEMS_ON_A_PAGE) + 1}`;
}

function placeCursor(fight: Fight): void {
  const { heart } = fight;
  if (fight.MenuState === RETURNING || fight.MenuState === BUTTONS_ACTIVE) {
    heart.x = BATTLE_BUTTONS[chosenButton(fight)]!.x + 16;
    heart.y = BUTTONS_Y + 21;
    heart.visible = true;
  } else if (fight.MenuState === SUBMENU_ACTIVE) {
    const { cursor } = currentLevel(fight);
    const entry = fight.entries.find(({ index }) => index === cursor);
    if (entry) {
      heart.x = entry.x + 8;
      heart.y = entry.y + 12;
    }
  }
}

/** The rule group "BattleMenu", but for the strike that FIGHT leads to. */
export function runBattleMenu(fight: Fight): void {
  if (fight.FightMode === MODE_SINGLE && isPressed(fight.pad, 'cancel')) {
    call(fight, 'TLStop');
    fight.outcome = 'left';
    return;
  }
  // Read before the texts run: if dismissing one opens the menu, the same press must not choose an
  // entry as well.
  const isOpen = fight.MenuState === BUTTONS_ACTIVE || fight.MenuState === SUBMENU_ACTIVE;
  runTexts(fight);
  if (isOpen) runMenu(fight);
  if (fight.MenuState === SUBMENU_ACTIVE && chosenButton(fight) === ITEM_BUTTON) {
    turnItemPage(fight);
  }
  placeCursor(fight);
}

function listItems(fight: Fight): void {
  const { Inventory, ItemTable } = fight;
  // Nothing has changed yet, so `confirm` finds the buttons still active and takes its level back.
  if (Inventory.length === 0) return;
  openSubmenu(fight, 'MenuBattle');
  fight.texts.push(
    newText({ font: 'DefaultFont', x: 384, y: 336, scale: 2, Role: 'Page', FullText: 'PAGE 1' }),
  );
  Inventory.forEach((id, index) => {
    const page = Math.floor(index / ITEMS_ON_A_PAGE);
    const place = index % ITEMS_ON_A_PAGE;
    const x = 64 + page * PAGE_WIDTH + (place % 2) * 256;
    const y = 272 + Math.floor(place / 2) * 32;
    addEntry(fight, x, y, index, `* ${ItemTable[id]!.menuName}`, 'MenuUseItem');
  });
}

function useItem(fight: Fight): void {
  endChoice(fight);
  // The top level is the one `confirm` pushed for this call; the chosen slot is the cursor beneath
  // it.
  const slot = fight.MenuCursorStack.at(-2)?.cursor ?? 0;
  const item = fight.ItemTable[fight.Inventory[slot] ?? -1];
  // An empty slot or an item of another kind isn't used up and simply ends the turn.
  if (item?.kind !== 0) {
    call(fight, 'StartAttack');
    return;
  }
  fight.HP += item.hp;
  fight.sounds.push('playerheal');
  showInfo(
    fight,
    `* You eat the ${item.messageName}.\n* You recovered ${item.hp} HP!`,
    'StartAttack',
  );
  fight.Inventory.splice(slot, 1);
}

function openBattleMenu(fight: Fight): void {
  if (fight.FightMode !== MODE_NORMAL) {
    // Waits in the queue that `runFrame` empties after the rules, so the next attack doesn't start
    // halfway through a frame.
    fight.afterFrame.push('NextSingleAttack');
    return;
  }
  clearMenu(fight);
  call(fight, 'MenuBackAction', '');
  fight.MenuState = BUTTONS_ACTIVE;
  showInfo(fight, fight.zone.infoText);
  BATTLE_BUTTONS.forEach(({ x, calls }, index) => {
    fight.entries.push({ x, y: BUTTONS_Y, index, text: '', calls, isButton: true });
  });
}

export const battleMenuEntryPoints: Readonly<Record<string, EntryPoint>> = {
  BattleMenuEnable: (fight, args) => {
    if (args.number(0) === 0) {
      fight.MenuState = CLOSED;
      return;
    }
    // Drops the submenus of the last turn but keeps the button cursor, which `placeCursor` needs
    // while the zone is resized.
    fight.MenuCursorStack.length = 1;
    fight.MenuState = RETURNING;
    const { left, top, right, bottom } = MENU_BOX;
    call(fight, 'CombatZoneResize', left, top, right, bottom, 'MenuBattle');
  },
  MenuBackAction: (fight, args) => {
    currentLevel(fight).back = args.text(0);
  },
  MenuBattle: openBattleMenu,
  NextSingleAttack: (fight) => {
    endChoice(fight);
    call(fight, 'StartAttack');
  },
  MenuEnemyList: (fight) => {
    // FIGHT and ACT share this list, and the bottom of the stack tells which of them opened it.
    const leadsTo = chosenButton(fight) === FIGHT_BUTTON ? 'MenuFightEnemy' : 'MenuActEnemy';
    addEntry(fight, 64, 272, 0, '* Warden', leadsTo);
  },
  MenuFight: (fight) => {
    openSubmenu(fight, 'MenuBattle');
    call(fight, 'MenuEnemyList');
  },
  MenuAct: (fight) => {
    openSubmenu(fight, 'MenuBattle');
    call(fight, 'MenuEnemyList');
  },
  MenuItem: listItems,
  MenuMercy: (fight) => {
    openSubmenu(fight, 'MenuBattle');
    addEntry(fight, 64, 272, 0, '* Spare', 'MenuSpare');
  },
  MenuActEnemy: (fight) => {
    // One step back is the boss list, not the buttons; `MenuAct` then sets `MenuBattle` as its own
    // way back.
    openSubmenu(fight, 'MenuAct');
    addEntry(fight, 64, 272, 0, '* Check', 'MenuCheckBoss');
  },
  MenuFightEnemy: (fight) => {
    endChoice(fight);
    call(fight, 'Aim');
  },
  MenuCheckBoss: (fight) => {
    endChoice(fight);
    showInfo(fight, LINES.check, fight.boss.counter > 0 ? 'MenuCheckBoss2' : 'StartAttack');
  },
  MenuCheckBoss2: (fight) => {
    showInfo(fight, LINES.checkAgain, 'StartAttack');
  },
  MenuUseItem: useItem,
  MenuSpare: (fight) => {
    endChoice(fight);
    call(fight, 'StartAttack');
  },
};
