import type { GameField } from '../../../web/kernel/games/game-fields.ts';
import type { Resource } from '../../frame/resource.ts';

/** Their columns are as old as the tables. */
type FirstField =
  | 'title'
  | 'shortDescription'
  | 'description'
  | 'cover'
  | 'engine'
  | 'technologies'
  | 'requirements'
  | 'genres'
  | 'urlIdentifier'
  | 'teamSize'
  | 'images'
  | 'htmlDownloadable'
  | 'htmlResolution'
  | 'codeAndTutorials'
  | 'favicon'
  | 'videos'
  | 'isPrivate'
  | 'commentsActive'
  | 'votesActive';

/**
 * SQL of the columns for fields that came later, newest last, each with a value for the games that
 * exist already: `ageRating: 'INTEGER NOT NULL DEFAULT 0'`.
 */
const COLUMNS = {} satisfies Record<Exclude<GameField, FirstField>, string>;

/**
 * Games have them before and after their approval, which takes them along. By its name this file
 * comes behind those that make the two tables.
 */
const laterColumns: Resource = {
  schema: Object.entries(COLUMNS).map(
    ([name, column]) =>
      `ALTER TABLE games ADD COLUMN ${name} ${column};
      ALTER TABLE pendingGames ADD COLUMN ${name} ${column};`,
  ),
};

export default laterColumns;
