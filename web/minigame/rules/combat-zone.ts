import { call, type EntryPoint } from './entry-points.ts';
import type { Edges, Fight } from './fight.ts';
import { FRAME_TIME, approach } from './geometry.ts';

/** Thickness of the solid border, which lies inside the box's edges. */
export const BORDER = 5;

function isInPlace({ zone }: Fight): boolean {
  return (
    zone.left === zone.goal.left &&
    zone.top === zone.goal.top &&
    zone.right === zone.goal.right &&
    zone.bottom === zone.goal.bottom
  );
}

/** The edges take the heart along when they would leave it outside, where it could not move. */
function keepHeartInside({ zone, heart, MenuState }: Fight): void {
  if (MenuState !== 0) return;
  const inset = BORDER + 8;
  heart.x = Math.min(Math.max(heart.x, zone.left + inset), zone.right - inset);
  heart.y = Math.min(Math.max(heart.y, zone.top + inset), zone.bottom - inset);
}

export function moveCombatZone(fight: Fight): void {
  const { zone } = fight;
  if (!isInPlace(fight)) {
    const by = zone.speed * FRAME_TIME;
    zone.left = approach(zone.left, zone.goal.left, by);
    zone.top = approach(zone.top, zone.goal.top, by);
    zone.right = approach(zone.right, zone.goal.right, by);
    zone.bottom = approach(zone.bottom, zone.goal.bottom, by);
    keepHeartInside(fight);
  } else if (zone.then) {
    const then = zone.then;
    zone.then = '';
    call(fight, then);
  }
}

export const combatZoneEntryPoints: Readonly<Record<string, EntryPoint>> = {
  CombatZoneResize: ({ zone }, args) => {
    zone.goal = edges(args.number(0), args.number(1), args.number(2), args.number(3));
    // Called in a later frame even when the box is in place already: scripts pause their clock
    // right after this row and wait to be woken.
    zone.then = args.text(4);
  },
  CombatZoneResizeInstant: (fight, args) => {
    const { zone } = fight;
    zone.goal = edges(args.number(0), args.number(1), args.number(2), args.number(3));
    Object.assign(zone, zone.goal);
    keepHeartInside(fight);
  },
  CombatZoneSpeed: ({ zone }, args) => {
    zone.speed = Math.max(1, args.number(0));
  },
};

/** A script may ask for any box; near the screen even a huge one is quickly drawn. */
const near = (edge: number, size: number): number => Math.min(Math.max(edge, -size), 2 * size);

const edges = (left: number, top: number, right: number, bottom: number): Edges => ({
  left: near(left, 640),
  top: near(top, 480),
  right: near(right, 640),
  bottom: near(bottom, 480),
});
