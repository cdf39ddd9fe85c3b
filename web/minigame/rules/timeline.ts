import { Arguments, call, type Argument, type EntryPoint } from './entry-points.ts';
import { random, type Fight, type Timeline } from './fight.ts';
import { FRAME_TIME, angleTo, cos, sin } from './geometry.ts';
import type { Operand, Row, Script } from './script.ts';

/** A script that never waits would hold the frame up for good; no honest one comes near this. */
const MOST_ROWS_IN_A_FRAME = 10_000;
/** Delays are thirtieths cut after five decimals, so a row may be due a hair before its frame. */
const ALMOST = 1e-3;

type Machine = (fight: Fight, args: Arguments) => number;

/** Divided by nothing, nothing comes out. */
const finite = (value: number): number => (Number.isFinite(value) ? value : 0);

/** What the machine commands write into the variable that their first argument names. */
const MACHINE = new Map<string, Machine>(
  Object.entries<Machine>({
    SET: (_, args) => args.number(1),
    ADD: (_, args) => args.number(1) + args.number(2),
    SUB: (_, args) => args.number(1) - args.number(2),
    MUL: (_, args) => args.number(1) * args.number(2),
    DIV: (_, args) => finite(args.number(1) / args.number(2)),
    MOD: (_, args) => finite(args.number(1) % args.number(2)),
    FLOOR: (_, args) => Math.floor(args.number(1)),
    RND: (fight, args) => Math.floor(random(fight) * args.number(1)),
    SIN: (_, args) => sin(args.number(1)),
    COS: (_, args) => cos(args.number(1)),
    ANGLE: (_, args) => angleTo(args.number(1), args.number(2), args.number(3), args.number(4)),
  }),
);

/** When each jump is taken; the target comes before what is compared. */
const JUMPS = new Map(
  Object.entries<(a: number, b: number) => boolean>({
    JMPABS: () => true,
    JMPZ: (a) => a === 0,
    JMPNZ: (a) => a !== 0,
    JMPE: (a, b) => a === b,
    JMPNE: (a, b) => a !== b,
    JMPL: (a, b) => a < b,
    JMPNL: (a, b) => a >= b,
    JMPNG: (a, b) => a <= b,
  }),
);

function valueOf(timeline: Timeline, operand: Operand): Argument {
  if (typeof operand !== 'object') return operand;
  const fallback = operand.variable === 'pi' ? Math.PI : 0;
  return timeline.variables.get(operand.variable) ?? fallback;
}

function delayOf(timeline: Timeline): number {
  const row = timeline.script?.rows[timeline.next];
  return row ? Math.max(0, Number(valueOf(timeline, row.delay)) || 0) : 0;
}

/** The index that a row number, counted from 1, or a label stands for. */
function targetOf(script: Script, target: Argument): number {
  const index = typeof target === 'number' ? target - 1 : script.labels.get(target);
  // A jump to nowhere runs past the last row, and that ends the attack.
  return index !== undefined && index in script.rows ? index : script.rows.length;
}

function runRow(fight: Fight, script: Script, row: Row): void {
  const { timeline } = fight;
  const { command } = row;
  if (command.startsWith(':')) return;

  const values = row.operands.map((operand) => valueOf(timeline, operand));
  const args = new Arguments(values);
  const machine = MACHINE.get(command);
  if (machine) {
    timeline.variables.set(args.text(0), machine(fight, args));
  } else if (command === 'JMPREL') {
    timeline.next = targetOf(script, timeline.next + args.number(0));
  } else if (JUMPS.get(command)?.(args.number(1), args.number(2))) {
    timeline.next = targetOf(script, values[0] ?? 0);
  } else {
    call(fight, command, ...values);
  }
}

export function startTimeline(fight: Fight, script: Script): void {
  const { timeline } = fight;
  timeline.script = script;
  timeline.next = 0;
  timeline.paused = false;
  timeline.variables.clear();
  timeline.wait = delayOf(timeline);
}

/** Runs every row that is due, however many there are. */
export function runTimeline(fight: Fight): void {
  const { timeline } = fight;
  const script = timeline.script;
  if (!script || timeline.paused || fight.speech) return;

  timeline.wait -= FRAME_TIME;
  for (let rows = 0; timeline.wait <= ALMOST; rows++) {
    const row = script.rows[timeline.next];
    if (!row || rows === MOST_ROWS_IN_A_FRAME) {
      call(fight, 'EndAttack');
      return;
    }
    timeline.next++;
    runRow(fight, script, row);
    if (timeline.script !== script) return;
    if (timeline.paused || fight.speech) {
      // The next delay counts from the moment when the clock starts again.
      timeline.wait = delayOf(timeline) + FRAME_TIME;
      return;
    }
    timeline.wait += delayOf(timeline);
  }
}

export const timelineEntryPoints: Readonly<Record<string, EntryPoint>> = {
  TLPause: ({ timeline }) => {
    timeline.paused = true;
  },
  TLResume: ({ timeline }) => {
    timeline.paused = false;
  },
  TLStop: ({ timeline }) => {
    timeline.script = null;
  },
  GetHeartPos: ({ timeline, heart }, args) => {
    timeline.variables.set(args.text(0), heart.x);
    timeline.variables.set(args.text(1), heart.y);
  },
};
