/*
 * Holds the sample cast as plain data: who they are, which four of them a visitor may sign in as,
 * and what they wrote to each other. The keys of PEOPLE tie it together, since the other tables
 * name people by key and sample-data.ts builds email addresses from them. Their order counts too:
 * the position of a person sets the portrait and the register date, so a new entry in the middle
 * changes those of everybody after it.
 */
import type { Role } from '../accounts/account.ts';

/** Everybody who is on the platform from the first start on. */
export const PEOPLE = {
  player: {
    nick: 'Nova',
    country: 'ES',
    biography: 'I finish one game a year and start about two hundred.',
    interests: ['Godot', 'Puzzle', 'Pixel art'],
  },
  developer: {
    nick: 'Paper Moon Games',
    country: 'PT',
    biography: 'Two people, one kettle, small games for short evenings.',
    interests: ['Canvas', 'Shell', 'Synthesizers'],
  },
  moderator: {
    nick: 'Juno',
    country: 'IE',
    biography: 'I read every report. Please be kind, I also read every comment.',
    interests: ['Visual novels'],
  },
  admin: { nick: 'Atlas', country: 'FR', biography: 'Keeps the lights on.', interests: [] },
  brinework: {
    nick: 'Brinework',
    country: 'NO',
    biography: 'Horror from a town where the ferry stops at six.',
    interests: ['Unreal Engine', 'Fog'],
  },
  marta: {
    nick: 'Marta Ferrán',
    country: 'ES',
    biography: 'Hago juegos sobre la lluvia. Vivo en un sitio donde nunca llueve.',
    interests: ['RPG Maker', 'Visual novels'],
  },
  boots: {
    nick: 'Two Left Boots',
    country: 'GB',
    biography: 'We met at a game jam, lost, and stayed together anyway.',
    interests: ['GameMaker', 'Defold'],
  },
  okapi: {
    nick: 'Okapi Nights',
    country: 'KE',
    biography: 'Six friends in Nairobi who like engines of every kind.',
    interests: ['Unity', 'Cryengine'],
  },
  hinata: {
    nick: 'Hinata',
    country: 'JP',
    biography: 'Folding paper and polygons since 2009.',
    interests: ['Armory', 'Blender', 'DragonRuby'],
  },
  fern: { nick: 'pixelfern', country: 'CA', biography: '', interests: ['Godot'] },
  cartographer: {
    nick: 'Old Cartographer',
    country: 'DE',
    biography: 'I draw maps of games that have none.',
    interests: [],
  },
  lucia: { nick: 'Lucía', country: 'MX', biography: 'Speedruns y café.', interests: [] },
  grumblebee: { nick: 'grumblebee', country: 'US', biography: '', interests: [] },
} as const satisfies Record<string, Profile>;

/**
 * The shape that PEOPLE is checked against. The interests must be readonly, because "as const"
 * turns them into readonly tuples, which a plain string array would refuse. They may be empty, and
 * so may the biography.
 */
export interface Profile {
  readonly nick: string;
  readonly country: string;
  readonly biography: string;
  readonly interests: readonly string[];
}

/**
 * The exact keys and not just string: PEOPLE is checked with "satisfies" instead of being given a
 * type, so a misspelt name in the tables fails to compile.
 */
export type Person = keyof typeof PEOPLE;

/** Those whom visitors of a fresh platform may be, with passwords of their own. */
export const DEMO_ROLES = {
  player: 'USER',
  developer: 'USER',
  moderator: 'MODERATOR',
  admin: 'ADMIN',
} as const satisfies Partial<Record<Person, Role>>;

/**
 * The role here is the key from DEMO_ROLES, such as 'player', and not the value 'USER' that goes
 * into the row of the user.
 */
export interface DemoAccount {
  readonly role: string;
  readonly email: string;
  readonly password: string;
}

/** What they wrote on each other's profiles, oldest first; ages in days. */
export const PROFILE_COMMENTS: readonly {
  /**
   * Whose profile it stands on; becomes the pageId of the row, while "by" becomes its userId.
   */
  readonly on: Person;
  readonly by: Person;
  readonly text: string;
  readonly age: number;
}[] = [
  { on: 'developer', by: 'fern', text: 'The kettle is the third developer, admit it.', age: 40 },
  { on: 'player', by: 'boots', text: 'Thanks for finding the heron bug. He is sorry.', age: 12 },
  { on: 'developer', by: 'lucia', text: '¿Para cuándo Comet Courier 2?', age: 6 },
  {
    on: 'player',
    by: 'developer',
    text: 'Which of the two hundred are you finishing this year?',
    age: 2,
  },
];
