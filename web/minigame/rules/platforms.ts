/*
 * Creates platforms, moves them and turns the bouncing ones at the box's edges. A direction counts
 * quarter turns, and the speed along each axis is worked out from it once, then kept until the
 * next turn. Moving and turning are separate calls, and moving is split again, into falling
 * platforms and the rest.
 */
import { callInRow, type EntryPoint } from './entry-points.ts';
import { addObject, removeWhere, type Fight, type Platform } from './fight.ts';
import { FRAME_TIME, cos, hasLeftScreen, sin } from './geometry.ts';

const HEIGHT = 7;

function setOff(platform: Platform, direction: number): void {
  platform.direction = direction;
  platform.dx = cos(direction * 90) * platform.speed;
  platform.dy = sin(direction * 90) * platform.speed;
}

/** Moves the platforms that fall, or all others. */
export function movePlatforms(fight: Fight, falling: boolean): void {
  for (const platform of fight.platforms) {
    // The comparison with 0 comes first: a platform that rises or rests has dy > 0 false and moves
    // with the others.
    if (platform.dy > 0 !== falling) continue;
    platform.x += platform.dx * FRAME_TIME;
    platform.y += platform.dy * FRAME_TIME;
  }
}

/** The rule group "Platforms": bouncing ones turn round at the box's edges. */
export function runPlatforms(fight: Fight): void {
  const { zone } = fight;
  for (const platform of fight.platforms) {
    if (!platform.bounce) continue;
    const { direction, x, y, width, height } = platform;
    // An edge counts only for the direction that leads to it, so a platform still beyond the edge
    // after its turn is not turned again.
    if (direction === 0 && x + width >= zone.right) setOff(platform, 2);
    else if (direction === 1 && y + height >= zone.bottom) setOff(platform, 3);
    else if (direction === 2 && x <= zone.left) setOff(platform, 0);
    else if (direction === 3 && y <= zone.top) setOff(platform, 1);
  }
  removeWhere(fight.platforms, hasLeftScreen);
}

export const platformEntryPoints: Readonly<Record<string, EntryPoint>> = {
  Platform: (fight, args) => {
    const platform: Platform = {
      x: args.number(0),
      y: args.number(1),
      width: args.number(2),
      height: HEIGHT,
      dx: 0,
      dy: 0,
      direction: 0,
      speed: args.number(4),
      bounce: args.number(5) > 0,
    };
    setOff(platform, args.number(3));
    addObject(fight.platforms, platform);
  },
  PlatformRepeat: (fight, args) => callInRow(fight, 'Platform', args),
};
