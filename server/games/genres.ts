export interface Genre {
  readonly id: number;
  readonly name: string;
}

const NAMES = [
  'Action',
  'VR',
  'RPG',
  'Adventure',
  'Survival',
  'Platform',
  'Strategy',
  'Simulation',
  'Racing',
  'Sports',
  'Horror',
  'Fighting',
  'Sandbox',
  'Shooter',
  'Multiplayer',
  'Open World',
  'Puzzle',
  'Tactics',
  'Management',
  'Visual Novel',
  'Arcade',
];

/** The site's menu links to some of them by number, so they keep theirs: new ones go last. */
export const GENRES: readonly Genre[] = NAMES.map((name, index) => ({ id: 16 + index, name }));
