// The parts of pages that users may restyle. The server accepts styles for these and no others.

export const PROFILE_SECTIONS = [
  'background',
  'biography',
  'column',
  'titles',
  'profileBackground',
  'userInfo',
  'comments',
] as const;

/**
 * `background` and `comments` are profile sections too, so a name alone doesn't tell which kind of
 * page it belongs to.
 */
export const GAME_SECTIONS = [
  'background',
  'containerBackground',
  'description',
  'requirements',
  'titleBar',
  'comments',
  'downloadButton',
  'playButton',
  'htmlGameBackground',
  'newsBackground',
] as const;

export const JAM_SECTIONS = [
  'background',
  'contentBackground',
  'selectionContainer',
  'buttons',
  'titles',
] as const;

export const EVENT_SECTIONS = [
  'background',
  'games',
  'gamesBackground',
  'buttons',
  'search',
  'developers',
  'developersBackground',
  'description',
] as const;

/**
 * The types follow the lists: `as const` keeps each name as a literal, and without it these would
 * be plain `string`. A name added to a list is in its type at once.
 */
export type ProfileSection = (typeof PROFILE_SECTIONS)[number];
export type GameSection = (typeof GAME_SECTIONS)[number];
export type JamSection = (typeof JAM_SECTIONS)[number];
export type EventSection = (typeof EVENT_SECTIONS)[number];
