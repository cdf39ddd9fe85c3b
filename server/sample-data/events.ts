/*
 * Holds the sample events as plain data: a handful written out by hand and a series of monthly
 * spotlights computed from lists of titles. Emblems are SVG fragments that each event carries in
 * its look, next to the colours for its pictures. The two groups are joined into SAMPLE_EVENTS,
 * whose order matters because ids and picture folders are counted from it.
 */
import type { Look } from './emblems.ts';
import type { Person } from './people.ts';

/** One of the events that are there from the first start on; dates in days from then. */
export interface SampleEvent {
  /**
   * A number at the end, after a space, marks a part of a series: events whose names differ just
   * in that number share one set of pictures, painted from the first one's look.
   */
  readonly name: string;
  /**
   * Each must be a person known when the rows are added, as their user ids are looked up by these
   * names.
   */
  readonly hosts: readonly Person[];
  /** HTML. */
  readonly description: string;
  /**
   * Also outlines the name on the banner, beneath a thinner white stroke.
   */
  readonly primaryColor: string;
  readonly secondaryColor: string;
  /**
   * Days from the first start, negative for the past: -4 is four days before it. Left out for an
   * event without a date.
   */
  readonly start?: number;
  readonly end?: number;
  /**
   * Set by hand and not derived from the dates, so it has to be kept in step with `start`. Left
   * out, it counts as false.
   */
  readonly hasStarted?: boolean;
  /**
   * Independent of `hasStarted`: Kettle Talks is finished without ever having started. A finished
   * event's home banner gets no shown date.
   */
  readonly isFinished?: boolean;
  readonly country?: string;
  readonly links?: Partial<Readonly<Record<'instagramLink' | 'twitterLink' | 'webLink', string>>>;
  /** By title; all there are if left out. */
  readonly games?: readonly string[];
  /**
   * Style properties by section of the event's page, such as a background for 'buttons'. Without
   * it the event's row holds null.
   */
  readonly styles?: Readonly<Record<string, Readonly<Record<string, string>>>>;
  readonly look: Look;
}

/**
 * Like the other emblems, drawn around 0, 0, with y growing downwards. The banner and icon move
 * that origin to where the emblem should be, so a shape off the middle would sit off its place.
 */
const GHOST = `<path d="M-30 40V-6C-30-52 30-52 30-6V40L18 30 6 40-6 30-18 40Z" fill="#e9f1f4"/>
  <circle cx="-10" cy="-8" r="5" fill="#16222a"/><circle cx="11" cy="-8" r="5" fill="#16222a"/>
  <ellipse cy="10" rx="6" ry="8" fill="#16222a"/>`;

/**
 * The leaves end at -4 and 4, which leaves a gap of 8 units between the doors for the sky to show
 * through.
 */
const DOORS = `<path d="M-44 42V-30Q-44-44-30-44H-4V42Z" fill="#ffd479"/><path d="M4 42V-44H30Q44-44 44-30V42Z" fill="#f6efe0"/>
  <circle cx="-14" cy="2" r="4" fill="#5a2b1d"/><circle cx="14" cy="2" r="4" fill="#5a2b1d"/>
  <path d="M-48 46H48" stroke="#5a2b1d" stroke-width="6" stroke-linecap="round"/>`;

const DROP = `<path d="M0-46C20-16 32-2 32 14A32 32 0 0 1-32 14C-32-2-20-16 0-46Z" fill="#7cc7ff"/>
  <path d="M-16 16A16 16 0 0 0 0 32" stroke="#fff" stroke-width="6" fill="none" stroke-linecap="round"/>`;

/**
 * The flag reaches up to -58, beyond the usual 50. On the icon, at scale 4, that is 232 of the 256
 * pixels above the middle, so it still fits.
 */
const TENT = `<path d="M0-44 46 40H-46Z" fill="#ff8a5c"/><path d="M0-44 16 40H-16Z" fill="#fff1dc"/>
  <path d="M0-44V-58L18-51 0-46" fill="#ffd166"/>`;

/**
 * The handle and the steam are strokes without fill, so their width has to be counted in when the
 * cup is moved or resized.
 */
const CUP = `<path d="M-30-18H22V14Q22 36 0 36H-8Q-30 36-30 14Z" fill="#f3e3cf"/>
  <path d="M22-8H30Q42-8 42 4T30 16H22" stroke="#f3e3cf" stroke-width="7" fill="none"/>
  <path d="M-16-28Q-22-36-14-42M2-28Q-4-36 4-42" stroke="#fff" stroke-width="4" fill="none" stroke-linecap="round"/>`;

/**
 * The cone of light is partly transparent and takes on some of the sky behind it.
 */
const LAMP = `<path d="M-8-40H8L14-14H-14Z" fill="#f5f0ff"/><path d="M-14-14H14L46 42H-46Z" fill="#fff3b8" opacity=".75"/>`;

/**
 * Markup for an embedded video. Fog & Static uses it in two ways: once as it is, and once with its
 * angle brackets escaped, so that the description holds the tag as text inside a paragraph.
 */
const frame = (id: string) =>
  `<iframe src="https://www.youtube.com/embed/${id}" width="560" height="315"></iframe>`;

/**
 * New entries shift the ids of those after them, spotlights included. Titles under `games` must
 * match the sample games exactly. An empty list, as for Tent on the Hill, means no games, while
 * leaving it out, as Open House does, means all of them.
 */
const EVENTS: readonly SampleEvent[] = [
  {
    name: 'Open House',
    hosts: ['admin', 'developer'],
    description: `<p>Every game of the platform under one roof, from the six-month epic to the one-minute postcard. Come in, the door is open.</p>
      <ul><li><strong>Short on time?</strong> Search for a title that makes you smile. Most postcards end before your tea is cold.</li><li><strong>Made a game?</strong> Ask us for the key and put it on the table with the others.</li></ul>`,
    primaryColor: '#4a2418',
    secondaryColor: '#ffd479',
    start: -4,
    end: 10,
    hasStarted: true,
    links: { webLink: 'https://example.com/open-house' },
    look: {
      sky: ['#2b130d', '#8a3f24', '#f7b267'],
      hills: ['#5a2b1d', '#331610'],
      emblem: DOORS,
    },
  },
  {
    name: 'Fog & Static',
    hosts: ['brinework'],
    description: `<p>Horror for people who leave the light on in the hall. The doors open when it gets dark.</p>
      <p>Until then, a film that was made with free tools, as many of our games are:</p>
      ${frame('aqz-KE-bpKQ')}
      <p>And another one, for those who like dragons:</p>
      <p>${frame('eRsGyueVLvQ').replaceAll('<', '&lt;').replaceAll('>', '&gt;')}</p>`,
    primaryColor: '#16222a',
    secondaryColor: '#9ad1d4',
    start: 12,
    end: 15,
    country: 'NO',
    links: {
      twitterLink: 'https://example.com/fog-and-static',
      instagramLink: 'https://example.com/fog-and-static/pictures',
    },
    games: ['Tidewatch', 'Deep Signal', 'The Polite Ghost'],
    look: {
      sky: ['#0c151a', '#2c4450', '#8fa9ad'],
      hills: ['#1c2e37', '#0e1a20'],
      emblem: GHOST,
    },
  },
  {
    name: 'Tent on the Hill',
    hosts: ['okapi'],
    description:
      '<p>A small fair for small teams. We are still looking for the hill, and for a date without wind.</p>',
    primaryColor: '#173b3f',
    secondaryColor: '#ff8a5c',
    country: 'KE',
    games: [],
    look: {
      sky: ['#123a40', '#3f8f8a', '#ffe0b0'],
      hills: ['#25605c', '#153c3b'],
      emblem: TENT,
    },
  },
  {
    name: 'Festival de la Lluvia',
    hosts: ['marta', 'lucia'],
    description:
      '<p>Tres días de juegos sobre el agua, en una ciudad en la que no llovió ni uno. Gracias por traer los paraguas.</p>',
    primaryColor: '#14284b',
    secondaryColor: '#7cc7ff',
    start: -48,
    end: -45,
    hasStarted: true,
    isFinished: true,
    country: 'ES',
    games: ['Rain on Vela Street', 'Paper Ronin', 'Tidewatch', 'Two Umbrellas', 'Cloud Repair'],
    styles: {
      background: { background: 'linear-gradient(180deg, #0d1b36 0%, #1f4a73 100%)' },
      gamesBackground: { background: '#10233fcc', border: '1px solid #7cc7ff55' },
      games: { background: '#16325a' },
      buttons: { background: '#7cc7ff', color: '#0d1b36' },
      developersBackground: { background: '#10233fcc' },
      description: { background: '#10233fcc', color: '#dcefff' },
    },
    look: {
      sky: ['#0d1b36', '#1f4a73', '#7cc7ff'],
      hills: ['#173a62', '#0d2040'],
      emblem: DROP,
    },
  },
  {
    name: 'Kettle Talks',
    hosts: ['boots'],
    description:
      '<p>It never quite began: everybody was still in the kitchen. The games are here all the same.</p>',
    primaryColor: '#3a2418',
    secondaryColor: '#f0c08a',
    start: -120,
    isFinished: true,
    country: 'GB',
    games: ['Kettle Kingdom', 'Teapot Submarine', 'Midnight Bakery'],
    look: {
      sky: ['#2a160d', '#7a4a2c', '#f3d1a2'],
      hills: ['#4d2d1b', '#2b170d'],
      emblem: CUP,
    },
  },
];

/** The games of the months that are over, the latest first. */
const SPOTLIGHTS = [
  ['Pocket Volcano', 'Glyphfall'],
  ['Saffron Circuit', 'Comet Courier', 'Snail Grand Prix'],
  ['Moss & Bolt'],
  ['Tidewatch', 'Radio for Owls'],
  ['Lantern Drift', 'Borrowed Shadow', 'Library of Keys'],
  ['Night Shift FM'],
  ['Iron Orchard', 'The Smallest Castle'],
  ['Seven Spoons', 'Last Ferry'],
  ['Staircase Duel', 'Paper Ronin'],
  ['One More Page'],
  ['Gravity Holiday', 'Penguin Airlines', 'Paper Whale'],
  ['Moth Post Office'],
  ['Fox on Platform Nine', 'Elevator to Spring'],
  ['Left Sock Kingdom'],
  ['The Quiet Piano', 'Sunday Volcano'],
];

/**
 * Numbers run against the list: with 15 months the first entry is Spotlight 15 and the last
 * Spotlight 1. A new month therefore goes to the top, where it takes the next number and leaves
 * the others' names unchanged, though their dates move back by 30 days.
 */
const spotlights = SPOTLIGHTS.map((games, index): SampleEvent => {
  // Months are 30 days apart and last 28, so they do not overlap: the latest runs from day -35 to
  // -7, the one before from -65 to -37.
  const start = -35 - index * 30;
  return {
    name: `Spotlight ${SPOTLIGHTS.length - index}`,
    hosts: ['moderator'],
    description: '<p>What the team could not stop playing this month.</p>',
    primaryColor: '#241c3d',
    secondaryColor: '#c9b6ff',
    start,
    end: start + 28,
    isFinished: true,
    games,
    look: {
      sky: ['#120d26', '#3b2d6b', '#a78bda'],
      hills: ['#2a2050', '#171030'],
      emblem: LAMP,
    },
  };
});

/**
 * The five events written by hand come first and get ids 1 to 5; the spotlights follow with 6 to
 * 20, the latest month first. That makes Spotlight 15 the one whose pictures are painted, and the
 * others receive copies.
 */
export const SAMPLE_EVENTS: readonly SampleEvent[] = [...EVENTS, ...spotlights];
