import { BATTLE_BUTTONS, BUTTONS_Y, chosenButton } from '../rules/battle-menu.ts';
import { CHARGE, blasterScale } from '../rules/blasters.ts';
import { BORDER } from '../rules/combat-zone.ts';
import {
  HEARTMODE_BLUE,
  MAX_HP,
  MODE_SINGLE,
  type BoneStab,
  type Fight,
  type SkullBlaster,
} from '../rules/fight.ts';
import { SWEEPING } from '../rules/hurting.ts';
import { FADES_IN } from '../rules/strike.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { AMBER, BLACK, BLUE, GREEN, INK, RED, SKY, SOFT } from './colours.ts';

const GAUGE_WIDTH = 110;
const BEAM_LENGTH = 900;

/** The whole battle screen, layer by layer from the bottom. */
export function paintFight(pictures: Pictures, fight: Fight): void {
  const { context } = pictures;
  context.save();
  if (fight.shake > 0) {
    const swing = Math.sin(fight.time * 70) * fight.shake;
    context.translate(Math.round(swing), Math.round(swing / 2));
  }
  paintBackground(pictures, fight);
  paintEnemies(pictures, fight);
  paintButtons(pictures, fight);
  paintCombatZone(pictures, fight);
  paintClipped(pictures, fight);
  for (const blaster of fight.blasters) paintBlaster(pictures, blaster);
  paintHeart(pictures, fight);
  const { zone } = fight;
  if (zone.visible) {
    const { left, top, right, bottom } = zone;
    pictures.patch('CombatZone', left, top, right - left, bottom - top);
  }
  context.restore();
}

function paintBackground(pictures: Pictures, fight: Fight): void {
  pictures.box(-20, -20, 680, 520, BLACK);
  pictures.sprite('Shelves', 'Default', 0, 0, 0);
  pictures.text('BattleFont', 'HERO LV19', 32, 402, 3);
  pictures.patch('HPBackground', 256, 400, GAUGE_WIDTH, 21);
  const hp = (fight.HP / MAX_HP) * GAUGE_WIDTH;
  pictures.patch('HPBar', 256, 400, hp, 21);
  if (fight.KR > 0) pictures.patch('KRBar', 256 + hp, 400, (fight.KR / MAX_HP) * GAUGE_WIDTH, 21);
  pictures.sprite('HPLabel', 'Default', 0, 224, 416);
  pictures.sprite('KRLabel', 'Default', 0, 400, 416, 1, fight.KR > 0 ? AMBER : '');
  const low = fight.HP <= 20 ? RED : '';
  pictures.text('BattleFont', `${fight.HP} / ${MAX_HP}`, 416, 402, 3, fight.KR > 0 ? AMBER : low);
}

function paintWarden(pictures: Pictures, fight: Fight): void {
  const { boss, time } = fight;
  const isTired = boss.animation === 'Tired';
  const reels = boss.reaction > 0 ? Math.sin(boss.reaction * 60) * 8 * boss.reaction : 0;
  const breath = Math.round(Math.sin(time * (isTired ? 5 : 2.5)) * 0.9) * 2;
  const x = boss.x + Math.round(reels);
  let headX: number;
  let headY: number;
  if (boss.BossBody) {
    const [dx, dy] = pictures.pointOf('BossBody', boss.BossBody, boss.poseAge, 'Head');
    pictures.sprite('BossBody', boss.BossBody, boss.poseAge, x, 224, 2);
    headX = x + dx * 2;
    headY = 224 + dy * 2;
  } else {
    const legs = isTired ? 'Sitting' : 'Standing';
    const [, hip] = pictures.pointOf('BossLegs', legs, 0, 'Torso');
    const torsoY = 224 + hip * 2 + 4 + breath / 2;
    const [dx, dy] = pictures.pointOf('BossTorso', boss.BossTorso, 0, 'Head');
    pictures.sprite('BossLegs', legs, 0, x, 224, 2);
    pictures.sprite('BossTorso', boss.BossTorso, 0, x, torsoY, 2);
    headX = x + dx * 2;
    headY = torsoY + dy * 2 + breath / 2;
  }
  if (boss.animation === 'HeadBob') headY += Math.round(Math.abs(Math.sin(time * 8)) * 2) * 2;
  // It nods as it speaks.
  const { speech } = fight;
  if (speech && speech.typed < speech.FullText.length && speech.typed % 6 < 3) headY += 2;
  const face = boss.reaction > 0 ? 'Tired2' : boss.BossHead;
  pictures.sprite('BossHead', face, time, headX, headY + 4, 2);
  if (boss.BossSweat > 0) {
    const [dx, dy] = pictures.pointOf('BossHead', boss.BossHead, time, 'Sweat');
    const drips = (time * 6) % 6;
    pictures.sprite(
      'BossSweat',
      `Sweat${Math.min(boss.BossSweat, 3)}`,
      0,
      headX + dx * 2,
      headY + 4 + dy * 2 + Math.floor(drips) * 2,
      2,
    );
  }
}

function paintEnemies(pictures: Pictures, fight: Fight): void {
  const { context } = pictures;
  context.globalAlpha = fight.boss.stepsBack ? 0.35 : 1;
  paintWarden(pictures, fight);
  context.globalAlpha = 1;
  if (fight.strike >= 0) {
    pictures.sprite('Strike', 'Default', fight.strike, fight.boss.x, 128, 1.5);
  }
  for (const { font, FullText, x, y, age } of fight.texts) {
    if (font !== 'DamageFont') continue;
    const hop = Math.abs(Math.sin(Math.min(age * 5, Math.PI))) * 18;
    pictures.text(font, FullText, x, y - hop, 1, FullText === 'MISS' ? '#bfbfbf' : RED);
  }
  const { speech } = fight;
  if (speech) {
    pictures.sprite('SpeechBubble', 'Default', 0, 396, 60);
    pictures.text('BossFont', speech.FullText, 426, 72, 1, INK, 200, Math.floor(speech.typed));
  }
}

function paintButtons(pictures: Pictures, fight: Fight): void {
  const isChoosing = fight.MenuState >= 2;
  BATTLE_BUTTONS.forEach(({ name, x }, index) => {
    const isChosen = isChoosing && index === chosenButton(fight);
    pictures.sprite(name, isChosen ? 'Highlight' : 'Default', 0, x, BUTTONS_Y);
  });
  if (fight.FightMode === MODE_SINGLE) {
    pictures.box(0, 430, 640, 46, BLACK);
    pictures.text('DefaultFont', `Hits: ${fight.hits}`, 32, 438, 2, AMBER);
    pictures.text('DefaultFont', 'X or B: leave', 388, 438, 2, SOFT);
  }
}

function paintTarget(pictures: Pictures, fight: Fight): void {
  const { target } = fight;
  if (!target) return;
  const { context } = pictures;
  const gone = target.state === 2 ? Math.min(target.age / FADES_IN, 1) : 0;
  context.save();
  context.globalAlpha = 1 - gone;
  context.translate(320, 320);
  context.scale(1 - gone * 0.9, 1);
  pictures.sprite('Target', 'Default', 0, 0, 0);
  context.restore();
  if (target.choiceVisible) {
    const blink = target.state === 1 ? target.age : 0;
    pictures.sprite('TargetChoice', 'Default', blink, target.choiceX, 320);
  }
}

function paintCombatZone(pictures: Pictures, fight: Fight): void {
  const { left, top, right, bottom, visible } = fight.zone;
  if (visible) pictures.box(left, top, right - left, bottom - top, BLACK);
  paintTarget(pictures, fight);
  // The newest lies at the back.
  for (let index = fight.platforms.length - 1; index >= 0; index--) {
    const { x, y, width } = fight.platforms[index]!;
    if (x > 640 || x + width < 0) continue;
    pictures.patch('Platform1', x, y, width, 7);
    pictures.patch('Platform2', x, y - 4, width, 7);
  }
  for (const { kind, x, y, width, height, attackKind } of fight.bones) {
    if (kind === 'BoneH' && x < 640 && x + width > 0 && y < 480 && y + height > 0) {
      pictures.patch(kind, x, y, width, height, attackKind === SWEEPING ? GREEN : '');
    }
  }
  for (const text of fight.texts) {
    if (text.font !== 'DefaultFont') continue;
    const typed = Math.floor(text.typed);
    pictures.text(text.font, text.FullText, text.x, text.y, text.scale, '', text.width, typed);
    if (text.WaitsConfirm && typed >= text.FullText.length && fight.time % 1 < 0.6) {
      pictures.text('DefaultFont', 'v', 576, 356, 2, AMBER);
    }
  }
  for (const { text, x, y } of fight.entries) {
    if (text && x > -200 && x < 640) pictures.text('DefaultFont', text, x + 28, y, 2);
  }
}

/** What shows only inside the box. */
function paintClipped(pictures: Pictures, fight: Fight): void {
  const { zone, bones, stabs } = fight;
  if (bones.length + stabs.length === 0) return;
  const { context } = pictures;
  const width = zone.right - zone.left;
  const height = zone.bottom - zone.top;
  context.save();
  context.beginPath();
  context.rect(zone.left, zone.top, width, height);
  context.clip();
  for (const stab of stabs) paintStab(pictures, stab, fight);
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
  const isUpright = side % 2 === 1;
  if (age < warnFor) {
    if (time % 0.1 > 0.07) return;
    const x = side === 0 ? right - length : left;
    const y = side === 1 ? bottom - length : top;
    const width = isUpright ? right - left : length;
    const height = isUpright ? length : bottom - top;
    pictures.patch('BoneStabWarn', x, y, width, height);
    return;
  }
  const long = length + 12;
  if (isUpright) {
    const y = side === 1 ? bottom - reach : top + reach - long;
    for (let x = left + 1; x < right; x += 14) pictures.patch('BoneStabV', x, y, 12, long);
  } else {
    const x = side === 0 ? right - reach : left + reach - long;
    for (let y = top + 1; y < bottom; y += 14) pictures.patch('BoneStabH', x, y, long, 12);
  }
}

function paintBlaster(pictures: Pictures, blaster: SkullBlaster): void {
  const { context } = pictures;
  const { x, y, angle, age, arriveIn, holdFor, beam } = blaster;
  const size = blasterScale(blaster);
  const fired = age - arriveIn - CHARGE;
  const leaving = Math.max(0, fired - 0.08 - holdFor);
  context.save();
  context.translate(x, y);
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
    pictures.patch('BlasterBeamNeck2', mouth, -beam * 1.2, 8, beam * 2.4, SKY);
    pictures.patch('BlasterBeamNeck1', mouth + 8, -beam * 1.4, 8, beam * 2.8, SKY);
    pictures.patch('BlasterBeam', mouth + 16, -beam * 1.6, BEAM_LENGTH, beam * 3.2, SKY);
    context.globalAlpha = 1;
    pictures.patch('BlasterHit', mouth, -beam, BEAM_LENGTH, beam * 2);
  }
  context.globalAlpha = Math.max(0, 1 - leaving * 2.4);
  context.translate(-leaving * leaving * 700, 0);
  const opening = Math.max(0, age - arriveIn - 0.06);
  pictures.sprite('SkullBlaster', opening > 0 ? 'Fire' : 'Default', opening, 0, 0, size);
  context.restore();
}

function paintHeart(pictures: Pictures, { heart, MenuState }: Fight): void {
  if (!heart.visible) return;
  const isCursor = MenuState !== 0;
  if (!isCursor && heart.safeFor > 0 && heart.safeFor % 0.14 > 0.07) return;
  const colour = heart.mode === HEARTMODE_BLUE && !isCursor ? BLUE : RED;
  const { context } = pictures;
  context.save();
  context.translate(
    Math.round(heart.x * pictures.scale) / pictures.scale,
    Math.round(heart.y * pictures.scale) / pictures.scale,
  );
  // Drawn for gravity that pulls down, which is an angle of 90.
  if (!isCursor) context.rotate(((heart.angle - 90) * Math.PI) / 180);
  pictures.sprite('PlayerHeart', 'Default', 0, 0, 0, 1, colour);
  context.restore();
}
