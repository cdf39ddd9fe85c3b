/** When a developer can tell it: with the new game and ever after, or not while the game waits. */
type Asked = 'always' | 'new or approved' | 'approved';

/**
 * What developers tell of their games. Whoever adds a field begins here: the compiler then names
 * every form, check, request and column that is still without it.
 */
export const GAME_FIELDS = {
  title: 'always',
  shortDescription: 'always',
  description: 'always',
  cover: 'always',
  engine: 'always',
  technologies: 'always',
  requirements: 'always',
  genres: 'always',
  urlIdentifier: 'always',
  teamSize: 'always',
  images: 'always',
  htmlDownloadable: 'always',
  htmlResolution: 'always',
  codeAndTutorials: 'new or approved',
  favicon: 'approved',
  videos: 'approved',
  isPrivate: 'approved',
  commentsActive: 'approved',
  votesActive: 'approved',
} as const satisfies Record<string, Asked>;

type FieldsAsked<When extends Asked> = {
  [Field in keyof typeof GAME_FIELDS]: (typeof GAME_FIELDS)[Field] extends When ? Field : never;
}[keyof typeof GAME_FIELDS];

export type GameField = keyof typeof GAME_FIELDS;
export type NewGameField = FieldsAsked<'always' | 'new or approved'>;
export type PendingGameField = FieldsAsked<'always'>;

/** What `satisfies` this has each of the fields, whatever else it has. */
export type EachOf<Field extends string> = Record<Field, unknown> & Record<string, unknown>;
