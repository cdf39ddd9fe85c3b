/*
 * Pairs each drawn kind with the way it is put on the screen, in one table keyed by name. The
 * drawings come from three art modules; sprite, tiled and patch only wrap them, and patch alone
 * adds margins. The table is built while the module loads, which is also when shelves and title
 * are called, once each.
 */
import * as attackObjects from './attack-objects.ts';
import type { Animation } from './drawing.ts';
import * as controls from './interface.ts';
import * as warden from './warden.ts';

/** How a kind's picture is put on the screen. */
type Make = 'sprite' | 'nine-patch' | 'tiled';

export interface Kind {
  readonly make: Make;
  /**
   * Keyed by the name of the animation, such as Default or Fire.
   */
  readonly animations: Readonly<Record<string, Animation>>;
  /** Left, top, right and bottom edges of a nine-patch, which keep their size. */
  readonly margins?: readonly [number, number, number, number];
}

const sprite = (animations: Kind['animations']): Kind => ({ make: 'sprite', animations });
const tiled = (animations: Kind['animations']): Kind => ({ make: 'tiled', animations });
/**
 * Right and bottom repeat left and top unless given: 6, 0 for BoneH becomes 6, 0, 6, 0, so 36 of
 * its 48 pixels lie between the fixed ends. Margins are in image pixels, not dots, and have to
 * match the drawing: those 6 pixels are three dots of the bone.
 */
const patch = (
  animations: Kind['animations'],
  left: number,
  top: number,
  right = left,
  bottom = top,
): Kind => ({ make: 'nine-patch', animations, margins: [left, top, right, bottom] });

/** Everything on the screen that has a picture. */
export const KINDS: Readonly<Record<string, Kind>> = {
  BossLegs: sprite(warden.BossLegs),
  BossTorso: sprite(warden.BossTorso),
  BossHead: sprite(warden.BossHead),
  BossBody: sprite(warden.BossBody),
  BossSweat: sprite(warden.BossSweat),
  SpeechBubble: sprite(controls.SpeechBubble),

  UIFight: sprite(controls.UIFight),
  UIAct: sprite(controls.UIAct),
  UIItem: sprite(controls.UIItem),
  UIMercy: sprite(controls.UIMercy),
  HPBackground: tiled(controls.HPBackground),
  HPBar: tiled(controls.HPBar),
  KRBar: tiled(controls.KRBar),
  HPLabel: sprite(controls.HPLabel),
  KRLabel: sprite(controls.KRLabel),
  Target: sprite(controls.Target),
  TargetChoice: sprite(controls.TargetChoice),
  Strike: sprite(controls.Strike),

  CombatZone: patch(controls.CombatZone, 5, 5),
  PlayerHeart: sprite(controls.PlayerHeart),
  HeartShard: sprite(controls.HeartShard),

  BoneH: patch(attackObjects.BoneH, 6, 0),
  BoneV: patch(attackObjects.BoneV, 0, 6),
  BoneStabH: patch(attackObjects.BoneStabH, 6, 0),
  BoneStabV: patch(attackObjects.BoneStabV, 0, 6),
  BoneStabWarn: patch(attackObjects.BoneStabWarn, 4, 4),
  Platform1: patch(attackObjects.Platform1, 4, 2),
  Platform2: patch(attackObjects.Platform2, 4, 2),
  SkullBlaster: sprite(attackObjects.SkullBlaster),
  BlasterBeam: tiled(attackObjects.BlasterBeam),
  BlasterBeamNeck1: tiled(attackObjects.BlasterBeamNeck1),
  BlasterBeamNeck2: tiled(attackObjects.BlasterBeamNeck2),
  BlasterHit: tiled(attackObjects.BlasterHit),

  TouchDPad: sprite(controls.TouchDPad),
  TouchA: sprite(controls.TouchA),
  TouchB: sprite(controls.TouchB),

  Shelves: sprite({ Default: { frames: [controls.shelves()] } }),
  Title: sprite({ Default: { frames: [controls.title()] } }),
};
