import { runFrame } from '../rules/battle.ts';
import { HEARTMODE_BLUE, copyFight, type Fight } from '../rules/fight.ts';
import type { Button } from '../rules/pad.ts';

/** Frames for which a player keeps the same keys down. */
const FRAMES_A_MOVE = 4;
/** How many different positions are followed up at a time: few at first, more where that fails. */
const NARROWEST = 16;
const WIDEST = 256;
const LONGEST = 100 * 60;

type Keys = readonly Button[];

const FREE_MOVES: readonly Keys[] = [
  [],
  ['left'],
  ['right'],
  ['up'],
  ['down'],
  ['left', 'up'],
  ['right', 'up'],
  ['left', 'down'],
  ['right', 'down'],
];
const ALONG: readonly Keys[] = [[], ['left'], ['right']];
const UPRIGHT: readonly Keys[] = [[], ['up'], ['down']];
const AWAY_FROM_FLOOR: readonly Button[] = ['left', 'up', 'right', 'down'];

/** Every useful combination of keys for a heart as it is now. */
function movesOf({ heart }: Fight): readonly Keys[] {
  if (heart.mode !== HEARTMODE_BLUE) return FREE_MOVES;
  const side = Math.round(heart.angle / 90) % 4;
  const moves = side % 2 === 1 ? ALONG : UPRIGHT;
  return [...moves, ...moves.map((keys) => [...keys, AWAY_FROM_FLOOR[side]!])];
}

/** Positions that are alike enough for one of them to stand for all. */
function keyOf(fight: Fight): string {
  const { x, y, dx, dy, angle, mode } = fight.heart;
  const speed = mode === HEARTMODE_BLUE ? `${Math.round(dx / 50)} ${Math.round(dy / 50)}` : '';
  const keys = fight.pad.before.up + fight.pad.before.down * 2;
  const side = fight.pad.before.left + fight.pad.before.right * 2;
  return `${Math.round(x / 5)} ${Math.round(y / 5)} ${speed} ${angle} ${keys} ${side}`;
}

function play(fight: Fight, keys: Keys): Fight | null {
  const next = copyFight(fight);
  const { now } = next.pad;
  now.up = now.down = now.left = now.right = 0;
  for (const key of keys) now[key] = 1;
  for (let frame = 0; frame < FRAMES_A_MOVE; frame++) {
    // Spoken lines are clicked away, as a player in a hurry does.
    now.confirm = next.speech && !next.pad.before.confirm ? 1 : 0;
    runFrame(next);
    if (next.hits > fight.hits) return null;
  }
  return next;
}

const isOver = ({ MenuState, outcome }: Fight) => MenuState !== 0 || outcome !== 'running';

/** Keeps some of the positions, far apart from one another rather than the first ones. */
function spread(fights: Fight[], width: number): Fight[] {
  if (fights.length <= width) return fights;
  const place = ({ heart }: Fight): number => heart.y * 1000 + heart.x * 3 + heart.dy / 300;
  fights.sort((a, b) => place(a) - place(b));
  const step = fights.length / width;
  return Array.from({ length: width }, (_, index) => fights[Math.floor(index * step)]!);
}

/** Seconds for which the attack can be survived, following up so many positions at a time. */
function search(start: Fight, width: number): number {
  let front = [start];
  for (let frame = 0; frame < LONGEST; frame += FRAMES_A_MOVE) {
    if (front.some(isOver)) return Infinity;
    const found = new Map<string, Fight>();
    for (const fight of front) {
      for (const keys of fight.speech ? [[]] : movesOf(fight)) {
        const next = play(fight, keys);
        if (next) found.set(keyOf(next), next);
      }
    }
    if (found.size === 0) return frame / 60;
    front = spread([...found.values()], width);
  }
  return LONGEST / 60;
}

/**
 * Looks for a way through the running attack without a single hit. Answers with the seconds that
 * the best player lasted: without end for one who got through.
 */
export function findWay(start: Fight): number {
  let longest = 0;
  for (let width = NARROWEST; width <= WIDEST && longest < Infinity; width *= 2) {
    longest = Math.max(longest, search(start, width));
  }
  return longest;
}
