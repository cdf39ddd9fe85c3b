/*
 * Draws what can hurt or carry the heart, in passes that the caller puts in order. Platforms and
 * horizontal bones are drawn freely, stabs and vertical bones are cut off at the zone, and a
 * blaster is drawn in a coordinate system turned to its own angle. Everything is read from the
 * fight and nothing in it is changed. Clipping, rotation and transparency are undone before each
 * function returns.
 */
import { CHARGE, blasterScale } from '../rules/blasters.ts';
import { BORDER } from '../rules/combat-zone.ts';
import type { BoneStab, Fight, SkullBlaster } from '../rules/fight.ts';
import { SWEEPING } from '../rules/hurting.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { GREEN, SKY } from './colours.ts';

const BEAM_LENGTH = 900;

/** Platforms and horizontal bones, which show outside the box as well. */
export function paintUnclipped(pictures: Pictures, { platforms, bones }: Fight): void {
  // The newest lies at the back.
  for (let index = platforms.length - 1; index >= 0; index--) {
    const { x, y, width } = platforms[index]!;
    // Wholly outside to the left or right: x = -50 with width 40 ends at -10 and is skipped.
    if (x > 640 || x + width < 0) continue;
    pictures.patch('Platform1', x, y, width, 7);
    pictures.patch('Platform2', x, y - 4, width, 7);
  }
  for (const { kind, x, y, width, height, attackKind } of bones) {
    if (kind === 'BoneH' && x < 640 && x + width > 0 && y < 480 && y + height > 0) {
      pictures.patch(kind, x, y, width, height, attackKind === SWEEPING ? GREEN : '');
    }
  }
}

/** What shows only inside the box. */
export function paintClipped(pictures: Pictures, fight: Fight): void {
  const { zone, bones, stabs } = fight;
  // With nothing to draw, the cost of setting up the clip is saved.
  if (bones.length + stabs.length === 0) return;
  const { context } = pictures;
  const width = zone.right - zone.left;
  const height = zone.bottom - zone.top;
  context.save();
  context.beginPath();
  context.rect(zone.left, zone.top, width, height);
  context.clip();
  for (const stab of stabs) paintStab(pictures, stab, fight);
  // Backwards, so that the first bone in the list ends up on top, as with the platforms.
  for (let index = bones.length - 1; index >= 0; index--) {
    const { kind, x, y, width: thick, height: long, attackKind } = bones[index]!;
    if (kind === 'BoneV' && x < zone.right && x + thick > zone.left) {
      pictures.patch(kind, x, y, thick, long, attackKind === SWEEPING ? GREEN : '');
    }
  }
  context.restore();
}

function paintStab(pictures: Pictures, stab: BoneStab, { zone, time }: Fight): void {
  const { side, length, reach, age, warnFor } = stab;
  const left = zone.left + BORDER;
  const top = zone.top + BORDER;
  const right = zone.right - BORDER;
  const bottom = zone.bottom - BORDER;
  // Side 0 is the right wall, 1 the floor, 2 the left wall and 3 the ceiling, so odd sides have
  // upright bones.
  const isUpright = side % 2 === 1;
  if (age < warnFor) {
    // The warning flickers: in every 0.1 of fight time it is hidden for the last 0.03.
    if (time % 0.1 > 0.07) return;
    const x = side === 0 ? right - length : left;
    const y = side === 1 ? bottom - length : top;
    const width = isUpright ? right - left : length;
    const height = isUpright ? length : bottom - top;
    pictures.patch('BoneStabWarn', x, y, width, height);
    return;
  }
  // The extra 12 keeps the rear end behind the wall. With length and reach both 50, a floor bone
  // runs from bottom - 50 to bottom + 12, and the clip cuts off what lies outside the zone.
  const long = length + 12;
  if (isUpright) {
    const y = side === 1 ? bottom - reach : top + reach - long;
    // Bones 12 wide at steps of 14 leave gaps of 2.
    for (let x = left + 1; x < right; x += 14) pictures.patch('BoneStabV', x, y, 12, long);
  } else {
    const x = side === 0 ? right - reach : left + reach - long;
    for (let y = top + 1; y < bottom; y += 14) pictures.patch('BoneStabH', x, y, long, 12);
  }
}

export function paintBlaster(pictures: Pictures, blaster: SkullBlaster): void {
  const { context } = pictures;
  const { x, y, angle, age, arriveIn, holdFor, beam } = blaster;
  const size = blasterScale(blaster);
  // Negative while the blaster arrives and charges, 0 at the moment it fires.
  const fired = age - arriveIn - CHARGE;
  const leaving = Math.max(0, fired - 0.08 - holdFor);
  context.save();
  context.translate(x, y);
  // From here on the blaster looks along the positive x axis, so beam and recoil need no
  // trigonometry.
  context.rotate((angle * Math.PI) / 180);
  if (fired < 0 && age > arriveIn * 0.5) {
    // A thin line tells where the light will fall.
    context.globalAlpha = 0.5;
    context.fillStyle = SKY;
    context.fillRect(28 * size, -1, BEAM_LENGTH, 2);
    context.globalAlpha = 1;
  }
  if (beam > 0) {
    const mouth = 24 * size;
    context.globalAlpha = 0.45;
    // Three faint layers widen away from the mouth: a beam of 10 gives heights of 24, 28 and 32.
    // The solid core of 20 comes last and lies on top.
    pictures.patch('BlasterBeamNeck2', mouth, -beam * 1.2, 8, beam * 2.4, SKY);
    pictures.patch('BlasterBeamNeck1', mouth + 8, -beam * 1.4, 8, beam * 2.8, SKY);
    pictures.patch('BlasterBeam', mouth + 16, -beam * 1.6, BEAM_LENGTH, beam * 3.2, SKY);
    context.globalAlpha = 1;
    pictures.patch('BlasterHit', mouth, -beam, BEAM_LENGTH, beam * 2);
  }
  context.globalAlpha = Math.max(0, 1 - leaving * 2.4);
  // The way back grows with the square of the time while the fade is linear: at 0.25 the skull is
  // about 44 back with an alpha of 0.4, and it is gone after roughly 0.42.
  context.translate(-leaving * leaving * 700, 0);
  const opening = Math.max(0, age - arriveIn - 0.06);
  pictures.sprite('SkullBlaster', opening > 0 ? 'Fire' : 'Default', opening, 0, 0, size);
  context.restore();
}
