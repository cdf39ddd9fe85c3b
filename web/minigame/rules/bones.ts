/*
 * Makes the bones of an attack and moves them at a constant velocity until they leave the screen.
 * Entry points add single bones, rows, and the sine tunnel, which calls `BoneV` twice for a
 * column.
 */
import { call, callInRow, type Arguments, type EntryPoint } from './entry-points.ts';
import { addObject, hasRoom, removeWhere, type Bone, type Fight } from './fight.ts';
import { FRAME_TIME, cos, hasLeftScreen, sin } from './geometry.ts';

const THICKNESS = 10;
/** What one touch costs: points lost for good, and points that come back in time. */
const ATTACK_VALUE_A = 1;
const ATTACK_VALUE_B = 6;
/** Height of the way through a column of sine bones. */
const SINE_GAP = 39;
const SINE_AMPLITUDE = 28;

function addBone(fight: Fight, kind: Bone['kind'], args: Arguments): void {
  const length = args.number(2);
  const direction = args.number(3);
  const speed = args.number(4);
  // A direction is a number of quarter turns: 2 is 180 degrees, so speed 120 gives dx = -120, to
  // the left.
  const bone: Bone = {
    kind,
    x: args.number(0),
    y: args.number(1),
    width: kind === 'BoneH' ? length : THICKNESS,
    height: kind === 'BoneH' ? THICKNESS : length,
    direction,
    dx: cos(direction * 90) * speed,
    dy: sin(direction * 90) * speed,
    attackKind: args.number(5),
    attackValueA: ATTACK_VALUE_A,
    attackValueB: ATTACK_VALUE_B,
  };
  addObject(fight.bones, bone);
}

function addSineBones(fight: Fight, args: Arguments): void {
  const count = args.count(0);
  const [spacing, speed, height] = [1, 2, 3].map((index) => Math.floor(args.number(index))) as [
    number,
    number,
    number,
  ];
  const { left, top, right, bottom } = fight.zone;
  // Positive spacing lines the columns up from the right edge outwards and sends them left;
  // otherwise they start at the left edge and go right.
  const direction = spacing > 0 ? 2 : 0;
  for (let i = 0; i < count && hasRoom(fight); i++) {
    const x = (spacing > 0 ? right : left) + spacing * i;
    const wave = Math.floor(Math.sin(i / 3) * SINE_AMPLITUDE);
    // With height 30 and wave 27 the upper bone is 57 long and the lower starts 39 below its end:
    // the wave shifts the gap but keeps its size.
    const lowerY = top + 6 + height + wave + SINE_GAP;
    call(fight, 'BoneV', x, top + 6, height + wave, direction, speed);
    call(fight, 'BoneV', x, lowerY, bottom - 5 - lowerY, direction, speed);
  }
}

/** The rule group "Bones". */
export function runBones(fight: Fight): void {
  for (const bone of fight.bones) {
    bone.x += bone.dx * FRAME_TIME;
    bone.y += bone.dy * FRAME_TIME;
  }
  removeWhere(fight.bones, hasLeftScreen);
}

export const boneEntryPoints: Readonly<Record<string, EntryPoint>> = {
  BoneH: (fight, args) => addBone(fight, 'BoneH', args),
  BoneV: (fight, args) => addBone(fight, 'BoneV', args),
  BoneHRepeat: (fight, args) => callInRow(fight, 'BoneH', args),
  BoneVRepeat: (fight, args) => callInRow(fight, 'BoneV', args),
  SineBones: addSineBones,
};
