/*
 * Paints a fight from its current state without changing it. The order of the calls decides what
 * covers what: background, boss and buttons first, then the zone with its texts, then attacks,
 * heart and finally the frame of the zone. Shaking moves the whole picture, so it is applied once
 * around all layers. Texts are shared out by font: damage numbers belong to the layer of the boss,
 * menu and story texts to the zone.
 */
import { BATTLE_BUTTONS, BUTTONS_Y, chosenButton } from '../rules/battle-menu.ts';
import { HEARTMODE_BLUE, MAX_HP, MODE_SINGLE, type Fight } from '../rules/fight.ts';
import { FADES_IN } from '../rules/strike.ts';
import type { Pictures } from '../runtime/pictures.ts';
import { AMBER, BLACK, BLUE, INK, RED, SOFT } from './colours.ts';
import { paintBlaster, paintClipped, paintUnclipped } from './paint-attacks.ts';
import { paintWarden } from './paint-warden.ts';

const GAUGE_WIDTH = 110;

/** The whole battle screen, layer by layer from the bottom. */
export function paintFight(pictures: Pictures, fight: Fight): void {
  const { context } = pictures;
  context.save();
  // Who asks their system for less motion gets a picture that stands still.
  if (fight.shake > 0 && !matchMedia('(prefers-reduced-motion: reduce)').matches) {
    // The sine swings between -1 and 1, so a shake of 4 moves the picture by up to 4 sideways and
    // 2 up or down.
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
  // The frame comes after the attacks and the heart, so it covers whatever reaches its edge.
  if (zone.visible) {
    const { left, top, right, bottom } = zone;
    pictures.patch('CombatZone', left, top, right - left, bottom - top);
  }
  context.restore();
}

function paintBackground(pictures: Pictures, fight: Fight): void {
  // The box reaches 20 past the 640 by 480 picture on every side, so a shake of up to 20 bares no
  // edge.
  pictures.box(-20, -20, 680, 520, BLACK);
  pictures.sprite('Shelves', 'Default', 0, 0, 0);
  pictures.text('BattleFont', 'HERO LV19', 32, 402, 3);
  pictures.patch('HPBackground', 256, 400, GAUGE_WIDTH, 21);
  // Half of MAX_HP fills 55 of the 110. The KR bar begins where this one ends, so the two together
  // fit the gauge only while HP + KR is at most MAX_HP.
  const hp = (fight.HP / MAX_HP) * GAUGE_WIDTH;
  pictures.patch('HPBar', 256, 400, hp, 21);
  if (fight.KR > 0) pictures.patch('KRBar', 256 + hp, 400, (fight.KR / MAX_HP) * GAUGE_WIDTH, 21);
  pictures.sprite('HPLabel', 'Default', 0, 224, 416);
  pictures.sprite('KRLabel', 'Default', 0, 400, 416, 1, fight.KR > 0 ? AMBER : '');
  const low = fight.HP <= 20 ? RED : '';
  // Amber for KR wins over the red that marks 20 HP or less.
  pictures.text('BattleFont', `${fight.HP} / ${MAX_HP}`, 416, 402, 3, fight.KR > 0 ? AMBER : low);
}

function paintEnemies(pictures: Pictures, fight: Fight): void {
  const { context } = pictures;
  context.globalAlpha = fight.boss.stepsBack ? 0.35 : 1;
  paintWarden(pictures, fight);
  // Reset here, or the strike, the damage numbers and all later layers would be faint too when the
  // boss steps back.
  context.globalAlpha = 1;
  if (fight.strike >= 0) {
    pictures.sprite('Strike', 'Default', fight.strike, fight.boss.x, 128, 1.5);
  }
  for (const { font, FullText, x, y, age } of fight.texts) {
    if (font !== 'DamageFont') continue;
    // One hop along half a sine wave: 18 high at an age of about 0.31 and back down at about 0.63.
    // The cap at Math.PI keeps the number from hopping again.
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
  // Below 2 no button is highlighted, whatever chosenButton would answer.
  const isChoosing = fight.MenuState >= 2;
  BATTLE_BUTTONS.forEach(({ name, x }, index) => {
    const isChosen = isChoosing && index === chosenButton(fight);
    pictures.sprite(name, isChosen ? 'Highlight' : 'Default', 0, x, BUTTONS_Y);
  });
  if (fight.FightMode === MODE_SINGLE) {
    // This covers the row of buttons painted just above, so it has to come after them.
    pictures.box(0, 430, 640, 46, BLACK);
    pictures.text('DefaultFont', `Hits: ${fight.hits}`, 32, 438, 2, AMBER);
    pictures.text('DefaultFont', 'X or B: leave', 388, 438, 2, SOFT);
  }
}

function paintTarget(pictures: Pictures, fight: Fight): void {
  const { target } = fight;
  if (!target) return;
  const { context } = pictures;
  // Runs from 0 to 1 in state 2 only. Halfway, the target has an alpha of 0.5 and 0.55 of its
  // width.
  const gone = target.state === 2 ? Math.min(target.age / FADES_IN, 1) : 0;
  context.save();
  context.globalAlpha = 1 - gone;
  // The origin moves to the middle of the target first, so that it narrows towards its centre and
  // not towards the corner of the picture.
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
  // Only the black ground is laid here; attacks and heart go on top before paintFight adds the
  // frame.
  if (visible) pictures.box(left, top, right - left, bottom - top, BLACK);
  paintTarget(pictures, fight);
  paintUnclipped(pictures, fight);
  for (const text of fight.texts) {
    if (text.font !== 'DefaultFont') continue;
    const typed = Math.floor(text.typed);
    pictures.text(text.font, text.FullText, text.x, text.y, text.scale, '', text.width, typed);
    // The hint to go on waits for the last letter, then shows for 0.6 of every second.
    if (text.WaitsConfirm && typed >= text.FullText.length && fight.time % 1 < 0.6) {
      pictures.text('DefaultFont', 'v', 576, 356, 2, AMBER);
    }
  }
  for (const { text, x, y } of fight.entries) {
    if (text && x > -200 && x < 640) pictures.text('DefaultFont', text, x + 28, y, 2);
  }
}

function paintHeart(pictures: Pictures, { heart, MenuState, FightMode }: Fight): void {
  // A single attack has no battle menu, so outside the attack there is no cursor to show.
  if (!heart.visible || (FightMode === MODE_SINGLE && MenuState !== 0)) return;
  const isCursor = MenuState !== 0;
  // While the heart can't be hurt it blinks, hidden for about half of each 0.14. As a menu cursor
  // it never blinks.
  if (!isCursor && heart.safeFor > 0 && heart.safeFor % 0.14 > 0.07) return;
  const colour = heart.mode === HEARTMODE_BLUE && !isCursor ? BLUE : RED;
  const { context } = pictures;
  context.save();
  // Rounds to whole canvas pixels to keep the sprite crisp: at a scale of 2, x = 100.3 becomes 201
  // pixels, which is 100.5.
  context.translate(
    Math.round(heart.x * pictures.scale) / pictures.scale,
    Math.round(heart.y * pictures.scale) / pictures.scale,
  );
  // Drawn for gravity that pulls down, which is an angle of 90.
  if (!isCursor) context.rotate(((heart.angle - 90) * Math.PI) / 180);
  pictures.sprite('PlayerHeart', 'Default', 0, 0, 0, 1, colour);
  context.restore();
}
