/*
 * Plays fights by pressing buttons and checks the battle menu's state afterwards. The menu tests
 * begin with `atMenu`, which runs the first attack until a button can be chosen, and then walk
 * down the submenus. `fight.attack` is 0 at that first menu, so a higher number shows that a turn
 * was spent.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { NOTHING, press, run, runUntil, startFight } from '../testing/fights.ts';
import { call } from './entry-points.ts';
import { MODE_SINGLE, type Fight } from './fight.ts';
import { ITEM_TABLE } from './items.ts';

const isChoosing = ({ MenuState }: Fight): boolean => MenuState === 2;
const entries = (fight: Fight): string[] => fight.entries.map(({ text }) => text);
const texts = (fight: Fight, role: string): string[] =>
  fight.texts.filter(({ Role }) => Role === role).map(({ FullText }) => FullText);

/** At the menu after the first attack, with the cursor on FIGHT. */
function atMenu(inventory: readonly number[] = []): Fight {
  // Enough attacks that no turn here ends the fight: passing the last one would win it.
  const scripts = Array.from({ length: 9 }, () => NOTHING);
  const fight = startFight({ scripts, items: ITEM_TABLE, inventory });
  runUntil(fight, isChoosing);
  return fight;
}

/** Types a text to its end and dismisses it. */
function dismiss(fight: Fight): void {
  run(fight, 3);
  press(fight, 'confirm');
}

test('a turn ends with the next attack, and the cursor stays on the last button', () => {
  const fight = atMenu();
  // Left of FIGHT wraps round to the last button: (0 - 1 + 4) % 4 = 3.
  press(fight, 'left');
  press(fight, 'confirm');
  assert.deepEqual(entries(fight), ['* Spare']);
  press(fight, 'cancel');
  assert.equal(fight.MenuState, 2);
  press(fight, 'confirm');
  press(fight, 'confirm');
  runUntil(fight, isChoosing);
  assert.equal(fight.attack, 1);
  assert.equal(fight.MenuCursorStack[0]!.cursor, 3);
});

test('a check tells more once the boss was hit', () => {
  const fight = atMenu();
  for (const counter of [0, 1]) {
    fight.boss.counter = counter;
    // The cursor is still on ACT in the second round, so another press would move on to ITEM.
    if (counter === 0) press(fight, 'right');
    for (let level = 0; level < 3; level++) press(fight, 'confirm');
    assert.equal(texts(fight, 'InfoText')[0]?.split('\n').length, 3);
    dismiss(fight);
    if (counter === 1) {
      assert.equal(texts(fight, 'InfoText')[0]?.split('\n').length, 2);
      dismiss(fight);
    }
    runUntil(fight, isChoosing);
    assert.equal(fight.attack, counter + 1);
  }
});

test('items lie on two pages, and eating one ends the turn', () => {
  const fight = atMenu([0, 1, 2, 3, 1]);
  fight.HP = 10;
  press(fight, 'right');
  press(fight, 'right');
  press(fight, 'confirm');
  assert.equal(fight.entries.length, 5);
  // Slot 0 goes to 1, then over the edge to 1 + 3 = 4. Slot 4 was laid out at 64 + 640 = 704, and
  // the page turn takes 640 off every entry.
  press(fight, 'right');
  press(fight, 'right');
  assert.deepEqual(texts(fight, 'Page'), ['PAGE 2']);
  assert.deepEqual([fight.entries[4]!.x, fight.entries[0]!.x], [64, -576]);
  press(fight, 'left');
  assert.deepEqual(texts(fight, 'Page'), ['PAGE 1']);
  press(fight, 'right');
  // Slot 4 holds item 1, whose 45 points lift HP from 10 to 55; the other item 1, in slot 1, must
  // remain.
  press(fight, 'confirm');
  assert.equal(fight.HP, 55);
  assert.match(
    texts(fight, 'InfoText')[0]!,
    /^\* You eat the Game Jam\.\n\* You recovered 45 HP!$/,
  );
  dismiss(fight);
  assert.deepEqual(fight.Inventory, [0, 1, 2, 3]);
  assert.equal(fight.attack, 1);
});

// Three items: 1 + 3 = 4 lies past the end, so the cursor stays. Six: 3 + 3 = 6 doesn't exist, and
// slot 4 in the sole row of the second page takes its place. Eight: slot 6 exists.
test('the last item of a row leads to the next page, or nowhere', () => {
  for (const [count, from, to] of [
    [3, 1, 1],
    [6, 3, 4],
    [8, 3, 6],
  ] as const) {
    const fight = atMenu(Array.from({ length: count }, () => 0));
    for (const button of ['right', 'right', 'confirm', 'right'] as const) press(fight, button);
    if (from === 3) press(fight, 'down');
    assert.equal(fight.MenuCursorStack[1]!.cursor, from);
    press(fight, 'right');
    assert.equal(fight.MenuCursorStack[1]!.cursor, to);
  }
});

test('without items the ITEM button opens nothing', () => {
  const fight = atMenu();
  press(fight, 'right');
  press(fight, 'right');
  press(fight, 'confirm');
  assert.equal(fight.MenuState, 2);
  assert.equal(fight.MenuCursorStack.length, 1);
  // Had the failed opening left a level on the stack, this press would move that one's cursor
  // instead.
  press(fight, 'right');
  assert.equal(fight.MenuCursorStack[0]!.cursor, 3);
});

test('a bar that reaches the edge is a miss, one in the middle costs the boss a page', () => {
  const aim = (): Fight => {
    const fight = atMenu();
    press(fight, 'confirm');
    press(fight, 'confirm');
    return fight;
  };
  const missed = aim();
  runUntil(missed, ({ target }) => target?.state === 2);
  assert.ok(missed.texts.some(({ FullText }) => FullText === 'MISS'));
  assert.equal(missed.attack, 1);

  const hit = aim();
  runUntil(hit, ({ target }) => Math.abs(target!.choiceX - 320) < 8);
  press(hit, 'confirm');
  assert.equal(hit.attack, 0);
  runUntil(hit, isChoosing);
  // A spared turn gets to this menu at attack 1; after the hit it is 2.
  assert.equal(hit.attack, 2);
  assert.equal(hit.boss.counter, 1);
});

test('a single attack comes again and again until cancel', () => {
  const fight = startFight({ scripts: [NOTHING], mode: MODE_SINGLE });
  let starts = 0;
  for (let round = 0; round < 3; round++) {
    runUntil(fight, ({ timeline }) => timeline.script === null);
    runUntil(fight, ({ timeline }) => timeline.script !== null);
    assert.equal(fight.heart.visible, false);
    starts++;
  }
  assert.equal(starts, 3);
  // Single mode has no menu to leave, so cancel works in the middle of an attack.
  press(fight, 'cancel');
  assert.equal(fight.outcome, 'left');
});

test('a black screen clears the attack for good', () => {
  const fight = startFight({ scripts: [NOTHING, NOTHING] });
  call(fight, 'BoneV', 200, 300, 40, 0, 0);
  call(fight, 'SkullBlaster', 0, 0, 0, 0, 0, 0, 1, 1);
  // Flags other than 0 and 1 change nothing, so the bone is still there.
  call(fight, 'BlackScreen', 2);
  assert.equal(fight.bones.length, 1);
  call(fight, 'BlackScreen', 1);
  assert.deepEqual([fight.zone.visible, fight.musicOn], [false, false]);
  call(fight, 'BlackScreen', 0);
  assert.deepEqual([fight.zone.visible, fight.musicOn], [true, true]);
  assert.equal(fight.bones.length + fight.blasters.length, 0);
});
