/*
 * Runs short scripts in a fight and checks what they leave behind. The variable X carries results
 * out, and a last row that is 9 seconds away keeps a script going while it is looked at. Covered
 * are sums and jumps, delays, the wait for the box, the limits on greedy scripts and the way back
 * to the menu from broken ones.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { run, runScript, runUntil, startFight, NOTHING } from '../testing/fights.ts';
import type { Fight } from './fight.ts';
import { parseScript } from './script.ts';

/** What a script has left in the variable X after its first frame. */
function resultOf(...rows: readonly string[]): number | undefined {
  // Without the last row the script would run out of rows and end its attack in the very frame
  // that is checked.
  const fight = runScript(...rows, '9,EndAttack');
  run(fight, 1 / 60);
  return fight.timeline.variables.get('X');
}

const isMenu = ({ MenuState }: Fight): boolean => MenuState !== 0;

test('rows compute and jump', () => {
  // JMPREL counts from its own row: 1 is the next row and 2 skips one. A bare 4 as a target is the
  // fourth row, counted from 1. The loop to 900 takes some 2700 rows, well within what one frame
  // may run. Names that are no command, even one that every object inherits, must leave X alone.
  const cases: [string[], number][] = [
    [['0,SET,A,7', '0,ADD,X,$A,-2.5'], 4.5],
    [['0,DIV,X,180,$pi'], 180 / Math.PI],
    [['0,DIV,X,1,0'], 0],
    [['0,MOD,X,7,2'], 1],
    [['0,FLOOR,X,-0.5'], -1],
    [['0,COS,X,90'], 0],
    [['0,ANGLE,X,10,10,10,0'], 270],
    [['0,SET,X,1', '0,JMPREL,1', '0,SET,X,2'], 2],
    [['0,SET,X,1', '0,JMPREL,2', '0,SET,X,2'], 1],
    [['0,SET,X,50', '0,JMPNL,4,$X,50', '0,SET,X,0', '0,:Next'], 50],
    [['0,SET,X,49', '0,JMPNL,4,$X,50', '0,SET,X,50', '0,:Next'], 50],
    [['0,SET,X,590', '0,JMPNG,Next,$X,590', '0,SET,X,0', '0,:Next'], 590],
    [['0,SET,X,0', '0,:Loop', '0,ADD,X,$X,1', '0,JMPL,Loop,$X,900'], 900],
    [['0,SET,X,3', '0,constructor,X', '0,NoSuchCommand,X'], 3],
  ];
  for (const [rows, expected] of cases) assert.equal(resultOf(...rows), expected, rows.join(' / '));
});

test('delays add up over the frames, whatever their last digits', () => {
  // Row 15 is due at 0.49995 seconds and row 16 at 0.53328, so half a second has to show 15.
  const rows = Array.from({ length: 30 }, (_, index) => `0.03333,SET,X,${index + 1}`);
  const fight = runScript(...rows, '9,EndAttack');
  run(fight, 0.5);
  assert.equal(fight.timeline.variables.get('X'), 15);
  run(fight, 0.5);
  assert.equal(fight.timeline.variables.get('X'), 30);
});

test('a script waits for the box, even when it is in place already', () => {
  for (const left of [33, 241]) {
    const fight = runScript(
      `0,CombatZoneResize,${left},251,608,391,TLResume`,
      '0,TLPause',
      '0.5,SET,X,1',
      '9,EndAttack',
    );
    // X is set only after TLResume has undone the pause. Were the box to answer before TLPause
    // ran, the script would stand still for good.
    runUntil(fight, ({ timeline }) => timeline.variables.has('X'));
    assert.equal(fight.zone.left, left);
  }
});

test('a script that asks for far too much gets as much as can be drawn', () => {
  const fight = runScript(
    '0,BoneVRepeat,100,300,20,0,0,1000000000,0',
    '0,SineBones,1000000000,10,0,20',
    '0,CombatZoneResizeInstant,-1000000000,-1000000000,1000000000,1000000000',
    '0,BossShake,1000000000',
    '9,EndAttack',
  );
  run(fight, 1 / 60);
  assert.equal(fight.bones.length, 3000);
  assert.ok(fight.zone.right - fight.zone.left <= 3 * 640);
  assert.ok(fight.shake <= 20);
});

test('every way in which a script can go wrong leads back to the menu', () => {
  // Both bad jumps resolve to the place after the last row, as does simply running out. The loop
  // is ended by the limit on rows in a frame.
  const scripts = {
    'no end': '0,SET,X,1',
    'a jump to nowhere': '0,JMPABS,Nowhere',
    'a jump before the start': '0,JMPREL,-5',
    'a loop that never waits': '0,:Loop\n0,JMPABS,Loop',
    'rows without end': '0,BoneVRepeat,0,0,9,0,0,1e999,1\n0,PlatformRepeat,0,0,9,0,0,99999999999,1',
    'lines of another system': '\uFEFF0,SET,X,1\r\n0,EndAttack\r\n',
    'nothing at all': '',
  };
  for (const [name, text] of Object.entries(scripts)) {
    const fight = startFight({ scripts: [parseScript(name, text), NOTHING] });
    run(fight, 1 / 30);
    assert.ok(isMenu(fight), name);
  }
});
