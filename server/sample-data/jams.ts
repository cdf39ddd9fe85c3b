/*
 * Describes the game jams that exist from the first start and lists them as plain data. Days are
 * relative, so the list shows the same mix whenever the platform is first started: one jam is
 * over, one is being voted on, one is running and one is still to come. People, games and earlier
 * jams are referred to by name, and the code that inserts the rows turns these names into ids. The
 * compiler checks the names of people, but not the titles of games or jams.
 */
import type { CustomField } from '../jams/jam.ts';
import type { Look } from './emblems.ts';
import type { Person } from './people.ts';

/** One of the game jams that are there from the first start on; dates in days from then. */
export interface SampleJam {
  /**
   * Also the source of the jam's address and the key by which a later edition refers to it, so it
   * should be unique.
   */
  readonly name: string;
  /**
   * Stored in the jam's own row, whereas the hosts get rows of their own. The creator is therefore
   * not repeated among the hosts.
   */
  readonly creator: Person;
  readonly hosts: readonly Person[];
  readonly description: string;
  /** HTML. */
  readonly text: string;
  /**
   * May be empty; stored as a JSON list in this order.
   */
  readonly tags: readonly string[];
  /**
   * Both colours are written as hex values with a leading hash.
   */
  readonly primaryColor: string;
  readonly secondaryColor: string;
  /**
   * Negative days lie in the past. With a start of -30 and an end of 6, a jam has been running for
   * thirty days and has six left.
   */
  readonly start: number;
  readonly end: number;
  /**
   * Usually the day on which the jam ends, though the first Lighthouse Jam leaves a day between:
   * it ends on -75 and is voted on from -74.
   */
  readonly votingStart?: number;
  readonly votingEnd?: number;
  /**
   * Decides what a vote looks like below: in a "single" jam the list of stars is empty, in a
   * "rating" jam it holds one number per category.
   */
  readonly votingType: 'none' | 'single' | 'rating';
  /**
   * The order matters, because stars are matched to categories by position. For Idea, Look and
   * Cosiness, the stars 4.5, 3 and 3.5 mean 4.5 for Idea and 3.5 for Cosiness. Reordering the
   * categories changes what existing votes say.
   */
  readonly votingCategories?: readonly string[];
  /**
   * Questions that entrants answer when they hand in a game. Left out, they are stored as an empty
   * list.
   */
  readonly customFields?: readonly CustomField[];
  /** Besides those who have handed in a game. */
  readonly participants: readonly Person[];
  /** Games by title, each with its votes: who gave them, and the stars of a rating jam. */
  readonly submissions: readonly {
    /**
     * Must be the exact title of a sample game. Its developer becomes the entrant, so no person is
     * named here.
     */
    readonly game: string;
    /**
     * One answer per custom field, in the same order: "It lets go" belongs to the first question
     * of the One Button Jam, "No" to the second.
     */
    readonly answers?: readonly (string | boolean[])[];
    /**
     * Partial, because only those who voted are listed. An empty list still counts as a vote,
     * while a missing name means none.
     */
    readonly votes?: Partial<Readonly<Record<Person, readonly number[]>>>;
  }[];
  /**
   * Titles from this jam's own submissions that are marked as selected. A title that was not
   * submitted has no effect.
   */
  readonly selection?: readonly string[];
  /**
   * The name of an earlier jam, which has to stand before this one in the list. A misspelt name
   * leaves the jam without a predecessor and raises no error.
   */
  readonly editionOf?: string;
  /**
   * Set by hand and not derived from the dates. Only with it are the results computed when the jam
   * is inserted, so the votes should be complete by then.
   */
  readonly isFinished?: boolean;
  /**
   * Colours for sky and hills and an emblem in SVG, from which the banner and the icon are
   * painted.
   */
  readonly look: Look;
}

/**
 * Shared by both Lighthouse Jams, so a change shows in the two of them. It is drawn around the
 * origin, about 62 units to either side and 48 up and down, and the other emblems are centred in
 * the same way. The ground comes last to cover the tower's foot.
 */
const LIGHTHOUSE = `<path d="M-13 44-8-18H8L13 44Z" fill="#f6efe0"/>
  <path d="M-11 22-10 6H10L11 22ZM-9-6-8-18H8L9-6Z" fill="#d8503f"/>
  <path d="M-12-18H12V-22H-12ZM-9-36Q0-46 9-36Z" fill="#27304a"/>
  <path d="M-8-22H8V-36H-8Z" fill="#ffe08a"/>
  <path d="M9-32 62-48V-14L9-26ZM-9-32-62-48V-14L-9-26Z" fill="#ffe08a" opacity=".35"/>
  <path d="M-40 48Q-20 38 0 44T40 48Z" fill="#27304a"/>`;

/**
 * The order is part of the data: "Lighthouse Jam" has to precede "Lighthouse Jam 2", which names
 * it as its earlier edition. The pictures are matched to the jams by position in this same list.
 */
export const JAMS: readonly SampleJam[] = [
  {
    name: 'Lighthouse Jam',
    creator: 'cartographer',
    hosts: ['fern'],
    description: 'Games about being found, made by people who like the sea in winter.',
    text: `<p>The first <strong>Lighthouse Jam</strong> is over. Thirty nights, one light, and more fog than anybody had asked for.</p>
      <p>Thank you for every game, every vote and every gull.</p>`,
    tags: ['narrative', 'sea', 'winter'],
    primaryColor: '#12263a',
    secondaryColor: '#ffd479',
    start: -210,
    end: -75,
    votingStart: -74,
    votingEnd: -60,
    votingType: 'single',
    participants: ['player', 'lucia', 'grumblebee'],
    submissions: [
      { game: 'Paper Ronin', votes: { player: [], grumblebee: [] } },
      { game: 'Rain on Vela Street', votes: { player: [], lucia: [], moderator: [] } },
      { game: 'Tidewatch', votes: { player: [], lucia: [], grumblebee: [], developer: [] } },
    ],
    isFinished: true,
    look: {
      sky: ['#0a1626', '#1d3b58', '#5d7f96'],
      hills: ['#17344d', '#0d2135'],
      emblem: LIGHTHOUSE,
    },
  },
  {
    name: 'Rainy Window Jam',
    creator: 'marta',
    hosts: [],
    description: 'Make a game for an afternoon on which nobody wants to go outside.',
    text: `<p>The theme was <strong>"it can wait"</strong>. The games are in: make tea, play them, and give each one its stars.</p>
      <ul><li><strong>Idea</strong>: did it surprise you?</li><li><strong>Look</strong>: would you hang it on a wall?</li><li><strong>Cosiness</strong>: did you forget the weather?</li></ul>`,
    tags: ['cosy', 'short games'],
    primaryColor: '#2a1f4e',
    secondaryColor: '#c9b6ff',
    start: -60,
    end: -2,
    votingStart: -2,
    votingEnd: 12,
    votingType: 'rating',
    votingCategories: ['Idea', 'Look', 'Cosiness'],
    participants: ['fern', 'lucia'],
    submissions: [
      { game: 'Deep Signal', votes: { fern: [4.5, 3, 3.5], lucia: [5, 3.5, 3] } },
      { game: 'Saffron Circuit', votes: { fern: [3, 5, 4] } },
      { game: 'Kettle Kingdom', votes: { lucia: [4, 4.5, 5], moderator: [3.5, 4, 5] } },
    ],
    look: {
      sky: ['#1a1338', '#3c2d70', '#8a6fb8'],
      hills: ['#30245e', '#1d1540'],
      emblem: `<path d="M-44 4C-42-52 42-52 44 4 36-6 24-6 15 4 8-6-8-6-15 4-24-6-36-6-44 4Z" fill="#c9b6ff"/>
        <path d="M-15 4C-12-22-6-34 0-38 6-34 12-22 15 4 8-6-8-6-15 4Z" fill="#9a7fe0"/>
        <path d="M0-2V34Q0 44 10 44T20 34" stroke="#f4ecff" stroke-width="5" fill="none" stroke-linecap="round"/>
        <path d="M-32 20-36 32M-18 28-22 40M34 14 30 26" stroke="#8fd3ff" stroke-width="4" stroke-linecap="round"/>`,
    },
  },
  {
    name: 'One Button Jam',
    creator: 'moderator',
    hosts: ['cartographer'],
    description: 'One button, one month, one game. What you do with the button is up to you.',
    text: `<p>Your game may use <strong>a single button</strong>. It may be held, tapped, ignored or feared, but there is only one.</p>
      <h3>Rules</h3>
      <ul><li>Begin after the jam has begun. Ideas may be older.</li><li>Alone or in a team of up to five.</li><li>Use any engine, and say whose art and music you use.</li></ul>
      <p>New to jams? Make it small, then make it smaller. You have until the countdown ends.</p>`,
    tags: ['one button', 'beginners welcome'],
    primaryColor: '#3a1420',
    secondaryColor: '#ff9d7a',
    start: -30,
    end: 6,
    votingStart: 6,
    votingEnd: 13,
    votingType: 'rating',
    votingCategories: ['Fun', 'Use of the button'],
    customFields: [
      { name: 'What does your button do?', type: 'input', options: [] },
      { name: 'Is it your first jam?', type: 'radio', options: ['Yes', 'No'] },
    ],
    participants: ['fern', 'lucia', 'grumblebee'],
    submissions: [
      { game: 'Glyphfall', answers: ['It turns the page', 'No'] },
      { game: 'Comet Courier', answers: ['It lets go', 'No'] },
      { game: 'Lantern Drift', answers: ['It lights a lantern', 'No'] },
    ],
    selection: ['Lantern Drift'],
    look: {
      sky: ['#2b0d1a', '#7a2436', '#f08a5d'],
      hills: ['#5a1b2c', '#32101c'],
      emblem: `<path d="M-46 18H46V30Q46 42 34 42H-34Q-46 42-46 30Z" fill="#3b2430"/>
        <path d="M-34 0V18Q0 34 34 18V0Z" fill="#b3263a"/><ellipse cy="0" rx="34" ry="16" fill="#ff5d5d"/>
        <ellipse cx="-9" cy="-5" rx="14" ry="5" fill="#fff" opacity=".55"/>
        <path d="M0-24V-40M-24-20-33-33M24-20 33-33" stroke="#ffd9a0" stroke-width="5" stroke-linecap="round"/>`,
    },
  },
  {
    name: 'Lighthouse Jam 2',
    creator: 'cartographer',
    hosts: ['fern', 'brinework'],
    description:
      'The lamp is lit again: ten days, one coast, and a theme that comes with the tide.',
    text: `<p>The theme is told when the jam begins. Until then: find your crew, sharpen your pencils, and read the tide tables.</p>`,
    tags: ['narrative', 'sea'],
    primaryColor: '#0e2f3a',
    secondaryColor: '#7be0d0',
    start: 8,
    end: 18,
    votingStart: 18,
    votingEnd: 25,
    votingType: 'single',
    participants: ['player', 'marta', 'boots', 'hinata'],
    submissions: [],
    editionOf: 'Lighthouse Jam',
    look: {
      sky: ['#071e28', '#14505a', '#f0b27a'],
      hills: ['#0f3d47', '#07232c'],
      emblem: LIGHTHOUSE,
    },
  },
];
