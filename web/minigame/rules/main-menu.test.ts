/*
 * Plays the menu by finger alone, tapping near each attack's title and checking the choice that
 * comes back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ATTACKS } from './attacks.ts';
import { newMainMenu, runMainMenu } from './main-menu.ts';
import { newPad } from './pad.ts';

test('a finger starts each attack, also a little above or below its title', () => {
  const menu = newMainMenu();
  const tap = (title: string, beside = 0) => {
    const { items } = menu.page === null ? menu.home : menu.practice[menu.page]!;
    const item = items.find(({ text }) => text === title);
    return item && runMainMenu(menu, newPad(), { x: item.x, y: item.y + 14 + beside }, []);
  };
  tap('Try one attack');
  ATTACKS.forEach(({ title }, attack) => {
    if (tap(title, 22) === undefined) tap('More');
    // A finger 22 below the tapped point is 21.5 from the entry's middle and 26.5 from the next
    // one's. Both are within reach (29), so the nearer must win.
    for (const beside of [-22, 22]) {
      assert.deepEqual(tap(title, beside), { does: 'practise', attack });
    }
  });
  tap('Back');
  assert.deepEqual(tap('Start the fight'), { does: 'fight' });
});
