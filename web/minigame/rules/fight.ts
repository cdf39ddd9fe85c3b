import type { Script } from './script.ts';
import { newPad, type VPad } from './pad.ts';

export const HEARTMODE_RED = 0;
export const HEARTMODE_BLUE = 1;

/** A fight with the battle menu between the attacks. */
export const MODE_NORMAL = 0;
/** Attacks follow one another without the battle menu. */
export const MODE_SINGLE = 1;

export const MAX_HP = 92;

export interface PlayerHeart {
  x: number;
  y: number;
  dx: number;
  dy: number;
  /** Where gravity pulls while the heart is blue. */
  angle: number;
  mode: number;
  visible: boolean;
  slamming: boolean;
  slamHurts: boolean;
  MaxFallSpeed: number;
  /** Seconds for which nothing can hurt it again. */
  safeFor: number;
}

export interface Edges {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export interface CombatZone extends Edges {
  visible: boolean;
  /** Pixels per second at which the edges move to their goal. */
  speed: number;
  goal: Edges;
  /** Entry point to call once the edges are in place. */
  then: string;
  infoText: string;
}

export interface Bone {
  kind: 'BoneH' | 'BoneV';
  x: number;
  y: number;
  width: number;
  height: number;
  dx: number;
  dy: number;
  direction: number;
  attackValueA: number;
  attackValueB: number;
  attackKind: number;
}

/** The body of a platform; the strip drawn with it follows from its place. */
export interface Platform {
  x: number;
  y: number;
  width: number;
  height: number;
  dx: number;
  dy: number;
  direction: number;
  speed: number;
  bounce: boolean;
}

/** Bones that stab out of one side of the box, with the warning that comes before them. */
export interface BoneStab {
  side: number;
  length: number;
  warnFor: number;
  stayFor: number;
  /** Seconds since the warning began. */
  age: number;
  /** How far the bones stand out of the side now. */
  reach: number;
}

export interface SkullBlaster {
  size: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  angle: number;
  arriveIn: number;
  holdFor: number;
  age: number;
  /** Half the height of the part of the beam that hurts; 0 while it doesn't. */
  beam: number;
}

type Font = 'BattleFont' | 'DefaultFont' | 'BossFont' | 'DamageFont';

export interface TextObject {
  font: Font;
  x: number;
  y: number;
  width: number;
  scale: number;
  Role: string;
  /** The sound of each typed character; none for a text that stands there at once. */
  Voice: string;
  FullText: string;
  /** Entry point called when the text is dismissed. */
  OnDone: string;
  WaitsConfirm: boolean;
  /** How many characters are typed already. */
  typed: number;
  age: number;
  /** Seconds until it goes away by itself; 0 for never. */
  lifetime: number;
}

export interface MenuEntry {
  x: number;
  y: number;
  index: number;
  text: string;
  calls: string;
  /** It lies over one of the four battle buttons. */
  isButton: boolean;
}

/** One open level of the menu. */
export interface MenuLevel {
  cursor: number;
  /** Entry point that cancel calls; a level without one ignores cancel. */
  back: string;
}

export interface Item {
  /** 0 is food. */
  kind: number;
  hp: number;
  messageName: string;
  menuName: string;
}

/** The board on which the player aims a strike. */
export interface Target {
  /** 0 aiming, 1 struck, 2 fading. */
  state: number;
  age: number;
  choiceX: number;
  choiceDirection: number;
  choiceVisible: boolean;
  /** What the strike does to the boss, from 1 to 100. */
  damage: number;
}

interface Boss {
  x: number;
  BossHead: string;
  BossTorso: string;
  /** Pose of the arms; empty while the torso shows its own. */
  BossBody: string;
  BossSweat: number;
  animation: string;
  /** Seconds since the arms took their pose. */
  poseAge: number;
  /** Whether it makes room for a box as wide as the screen. */
  stepsBack: boolean;
  /** Strikes it has taken so far. */
  counter: number;
  /** Seconds for which it still reels from a hit. */
  reaction: number;
}

export interface Timeline {
  script: Script | null;
  /** Index of the next row. */
  next: number;
  /** Seconds until the next row runs; a little below 0 when the last frame ran over. */
  wait: number;
  paused: boolean;
  variables: Map<string, number>;
}

type Outcome = 'running' | 'lost' | 'won' | 'left';

/**
 * Everything that a fight is made of, as plain data: a copy of it goes on exactly as the original
 * would.
 */
export interface Fight {
  FightMode: number;
  outcome: Outcome;
  /** Attacks in the order in which they come. */
  readonly scripts: readonly Script[];
  /** Index of the attack that runs or ran last; -1 before the first. */
  attack: number;
  time: number;
  /** State of the random numbers. */
  seed: number;
  pad: VPad;
  HP: number;
  /** The part of the lost HP that comes back while nothing hits the heart. */
  KR: number;
  /** Seconds until the next point of it comes back. */
  KRWait: number;
  /** How often the heart was hit. */
  hits: number;
  heart: PlayerHeart;
  zone: CombatZone;
  bones: Bone[];
  platforms: Platform[];
  stabs: BoneStab[];
  blasters: SkullBlaster[];
  texts: TextObject[];
  /** What the boss is saying; the timeline waits for it. */
  speech: TextObject | null;
  entries: MenuEntry[];
  target: Target | null;
  /** Seconds since the slash of the player's strike appeared; -1 without one. */
  strike: number;
  boss: Boss;
  MenuState: number;
  MenuCursorStack: MenuLevel[];
  Inventory: number[];
  readonly ItemTable: readonly Item[];
  timeline: Timeline;
  /** Entry points to call when the current frame is over. */
  afterFrame: string[];
  /** Strength of the shaking after a hard landing; it wears off. */
  shake: number;
  musicOn: boolean;
  /** Sounds to play, in order; whoever plays them empties the list. */
  sounds: string[];
}

export interface FightSetup {
  readonly scripts: readonly Script[];
  readonly mode: number;
  readonly seed: number;
  readonly items?: readonly Item[];
  /** Item ids at the start. */
  readonly inventory?: readonly number[];
}

export const MENU_BOX: Readonly<Edges> = { left: 33, top: 251, right: 608, bottom: 391 };
export const ZONE_SPEED = 540;

export function newFight({ scripts, mode, seed, items = [], inventory = [] }: FightSetup): Fight {
  return {
    FightMode: mode,
    outcome: 'running',
    scripts,
    attack: -1,
    time: 0,
    seed,
    pad: newPad(),
    HP: MAX_HP,
    KR: 0,
    KRWait: 0,
    hits: 0,
    heart: {
      x: 320,
      y: 320,
      dx: 0,
      dy: 0,
      angle: 90,
      mode: HEARTMODE_RED,
      visible: false,
      slamming: false,
      slamHurts: false,
      MaxFallSpeed: 750,
      safeFor: 0,
    },
    zone: {
      ...MENU_BOX,
      visible: false,
      speed: ZONE_SPEED,
      goal: { ...MENU_BOX },
      then: '',
      infoText: '',
    },
    bones: [],
    platforms: [],
    stabs: [],
    blasters: [],
    texts: [],
    speech: null,
    entries: [],
    target: null,
    strike: -1,
    boss: {
      x: 320,
      BossHead: 'Default',
      BossTorso: 'Default',
      BossBody: '',
      BossSweat: 0,
      animation: 'Idle',
      poseAge: 0,
      stepsBack: false,
      counter: 0,
      reaction: 0,
    },
    MenuState: 0,
    MenuCursorStack: [{ cursor: 0, back: '' }],
    Inventory: [...inventory],
    ItemTable: items,
    timeline: { script: null, next: 0, wait: 0, paused: false, variables: new Map() },
    afterFrame: [],
    shake: 0,
    musicOn: true,
    sounds: [],
  };
}

/** A fight of its own that goes on from the same moment. */
export function copyFight(fight: Fight): Fight {
  return {
    ...fight,
    pad: { now: { ...fight.pad.now }, before: { ...fight.pad.before } },
    heart: { ...fight.heart },
    zone: { ...fight.zone, goal: { ...fight.zone.goal } },
    bones: fight.bones.map((bone) => ({ ...bone })),
    platforms: fight.platforms.map((platform) => ({ ...platform })),
    stabs: fight.stabs.map((stab) => ({ ...stab })),
    blasters: fight.blasters.map((blaster) => ({ ...blaster })),
    texts: fight.texts.map((text) => ({ ...text })),
    speech: fight.speech && { ...fight.speech },
    entries: fight.entries.map((entry) => ({ ...entry })),
    target: fight.target && { ...fight.target },
    boss: { ...fight.boss },
    MenuCursorStack: fight.MenuCursorStack.map((level) => ({ ...level })),
    Inventory: [...fight.Inventory],
    timeline: { ...fight.timeline, variables: new Map(fight.timeline.variables) },
    afterFrame: [...fight.afterFrame],
    sounds: [],
  };
}

/** A number from 0 up to, but not including, 1. */
export function random(fight: Fight): number {
  fight.seed = (fight.seed + 0x6d2b79f5) | 0;
  let bits = Math.imul(fight.seed ^ (fight.seed >>> 15), 1 | fight.seed);
  bits = (bits + Math.imul(bits ^ (bits >>> 7), 61 | bits)) ^ bits;
  return ((bits ^ (bits >>> 14)) >>> 0) / 4294967296;
}

/** Far more than any attack needs; a player's own script may ask for anything. */
const MOST_OBJECTS = 3000;

/** Adds an attack object while there is room for it. */
export function addObject<Thing>(things: Thing[], thing: Thing): void {
  if (things.length < MOST_OBJECTS) things.push(thing);
}

/** Whether a row of attack objects is worth going on with. */
export const hasRoom = ({ bones, platforms, blasters, stabs }: Fight): boolean =>
  [bones, platforms, blasters, stabs].every(({ length }) => length < MOST_OBJECTS);

/** Takes out what a test tells to go, in place, so that a frame leaves nothing to clean up. */
export function removeWhere<Thing>(things: Thing[], isGone: (thing: Thing) => boolean): void {
  let kept = 0;
  for (const thing of things) {
    if (!isGone(thing)) things[kept++] = thing;
  }
  things.length = kept;
}
