/*
 * Runs a fight frame by frame and ties the rule modules together. Loading it registers their entry
 * points, so that they can be reached by name through `call`. A turn goes round in a circle:
 * `StartAttack` hands a script to the timeline, `EndAttack` clears the field and opens the menu,
 * and the menu's choice comes back to `StartAttack`. `runFrame` does nothing once the outcome is
 * settled.
 */
import { battleMenuEntryPoints, runBattleMenu } from './battle-menu.ts';
import { blasterEntryPoints, runBlasters } from './blasters.ts';
import { boneStabEntryPoints, runBoneStabs } from './bone-stabs.ts';
import { boneEntryPoints, runBones } from './bones.ts';
import { bossEntryPoints, runBoss } from './boss.ts';
import { combatZoneEntryPoints, moveCombatZone } from './combat-zone.ts';
import { call, defineEntryPoints, type EntryPoint } from './entry-points.ts';
import { MAX_HP, MODE_SINGLE, ZONE_SPEED, type Fight } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';
import { heartEntryPoints, moveHeart, runPlayerMovement } from './heart.ts';
import { runHurting } from './hurting.ts';
import { infoText } from './lines.ts';
import { rememberButtons } from './pad.ts';
import { movePlatforms, platformEntryPoints, runPlatforms } from './platforms.ts';
import { runStrike, strikeEntryPoints } from './strike.ts';
import { runSpeech } from './texts.ts';
import { runTimeline, startTimeline, timelineEntryPoints } from './timeline.ts';

function clearAttackObjects(fight: Fight): void {
  fight.bones.length = 0;
  fight.platforms.length = 0;
  fight.stabs.length = 0;
  fight.blasters.length = 0;
}

const turnEntryPoints: Readonly<Record<string, EntryPoint>> = {
  StartAttack: (fight) => {
    const isSingle = fight.FightMode === MODE_SINGLE;
    // Counts up before the script is picked, so attack 0 goes to 1; a single attack stays at 0
    // with its points restored.
    fight.attack = isSingle ? 0 : fight.attack + 1;
    if (isSingle) {
      fight.HP = MAX_HP;
      fight.KR = 0;
    }
    fight.zone.visible = true;
    startTimeline(fight, fight.scripts[fight.attack]!);
  },
  EndAttack: (fight) => {
    call(fight, 'TLStop');
    call(fight, 'BlackScreen', 0);
    clearAttackObjects(fight);
    fight.heart.slamming = false;
    fight.zone.speed = ZONE_SPEED;
    const isLast = fight.attack === fight.scripts.length - 1;
    // Surviving the last attack wins the fight without another menu; in single mode the same
    // attack goes round again.
    if (isLast && fight.FightMode !== MODE_SINGLE) {
      fight.outcome = 'won';
      return;
    }
    fight.zone.infoText = infoText(fight.attack + 1, fight.scripts.length);
    call(fight, 'BattleMenuEnable', 1);
  },
  BlackScreen: (fight, args) => {
    const flag = args.number(0);
    if (flag !== 0 && flag !== 1) return;
    fight.zone.visible = flag === 0;
    fight.musicOn = flag === 0;
    if (flag === 1) clearAttackObjects(fight);
  },
};

defineEntryPoints(turnEntryPoints);
defineEntryPoints(timelineEntryPoints);
defineEntryPoints(battleMenuEntryPoints);
defineEntryPoints(strikeEntryPoints);
defineEntryPoints(heartEntryPoints);
defineEntryPoints(combatZoneEntryPoints);
defineEntryPoints(platformEntryPoints);
defineEntryPoints(boneEntryPoints);
defineEntryPoints(boneStabEntryPoints);
defineEntryPoints(blasterEntryPoints);
defineEntryPoints(bossEntryPoints);

/** One frame of a fight: things move as the last frame left them, then the rules run in order. */
export function runFrame(fight: Fight): void {
  if (fight.outcome !== 'running') return;
  fight.time += FRAME_TIME;
  // A platform makes way for a heart that rides it: falling ones go first, rising ones follow.
  movePlatforms(fight, true);
  moveHeart(fight);
  movePlatforms(fight, false);

  runStrike(fight);
  runBattleMenu(fight);
  runPlatforms(fight);
  runPlayerMovement(fight);
  runBones(fight);

  runBoneStabs(fight);
  runBlasters(fight);
  moveCombatZone(fight);
  runSpeech(fight);
  runTimeline(fight);
  runBoss(fight);
  // Comes after the moves of this frame, so that touches count where things now stand; running out
  // of points here overrides a win from the same frame.
  runHurting(fight);
  if (fight.HP <= 0) fight.outcome = 'lost';

  const after = fight.afterFrame;
  if (after.length > 0) {
    // Swapped out first: a name queued by one of these calls waits for the next frame.
    fight.afterFrame = [];
    for (const name of after) call(fight, name);
  }
  // Last, so that the queued calls too still see this frame's presses as new.
  rememberButtons(fight.pad);
}
