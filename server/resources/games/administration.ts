/*
 * Registers the routes by which administrators list, create, update and delete games. Create and
 * update turn the form into a partial row with `readGame`, and check the builds in it with
 * `readBuilds` before `keepBuilds` stores them. Files are stored before the row that names them is
 * written, and replaced ones are removed after that write, so the row does not point at files that
 * have yet to come or have already gone. Deletion goes the other way round: first the row, then
 * its files.
 */
import { findAccount } from '../../accounts/account.ts';
import { buildPlace, type BuildPlace, type Manifest } from '../../bucket/builds.ts';
import type { Database } from '../../data/database.ts';
import { pageOf } from '../../data/page-of.ts';
import { changeRow, insertRow, reserveNumber, type Row } from '../../data/rows.ts';
import { admin } from '../../frame/caller.ts';
import { PLAIN_COVER } from '../../drawing/logos.ts';
import { badRequest, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesBuilds } from '../../frame/forms.ts';
import { sendList } from '../../frame/long-lists.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';
import { readChanges } from '../../games/changes.ts';
import { removeGameFiles } from '../../games/files.ts';
import { findProgram } from '../../games/find-program.ts';
import { findGame, type Game } from '../../games/game.ts';
import { COVER, saveCover } from '../../games/pictures.ts';
import { genresOf } from '../../games/summary.ts';
import { GENRES } from '../../games/genres.ts';

/**
 * The nick of the developer comes from the join with `users`; the table of games holds just
 * `developerId`.
 */
type GameRow = Game & { readonly developerName: string };

/**
 * Turns a row into what the list sends: columns that hold JSON text become arrays, and the number
 * in `isPrivate` becomes a boolean. If `bannedSince` is null, `banInfo` is null too, not an object
 * with empty entries.
 */
const toListed = (game: GameRow) => ({
  id: game.id,
  title: game.title,
  description: game.description,
  shortDescription: game.shortDescription,
  engine: game.engine,
  developer: { id: game.developerId, name: game.developerName },
  images: JSON.parse(game.images) as string[],
  launchDate: game.launchDate,
  technologies: JSON.parse(game.technologies) as string[],
  cover: game.cover,
  windowsFile: game.windowsFile,
  linuxFile: game.linuxFile,
  windowsVersion: game.windowsVersion,
  linuxVersion: game.linuxVersion,
  genres: genresOf(game.genres),
  requirements: game.requirements,
  isPrivate: Boolean(game.isPrivate),
  // What is deleted leaves no row behind.
  isDeleted: false,
  banInfo: game.bannedSince && { since: game.bannedSince, reason: game.banReason },
});

/** The entries of a field that joins them by commas. */
const entriesOf = (fields: Fields, name: string): string[] =>
  fields
    .text(name)
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean);

/**
 * Used twice: creating a game demands all of these, while `readGame` copies those that were sent.
 */
const TEXTS = ['title', 'shortDescription', 'description', 'requirements', 'engine'];

/**
 * Gives the JSON text for the `genres` column, so "3, 5" becomes "[3,5]" if both are known ids. An
 * entry that is no number turns into NaN, which equals no id and is refused. An empty field
 * passes, because `every` holds for an empty list, and is stored as "[]".
 */
function readGenres(fields: Fields): string {
  const genres = entriesOf(fields, 'genreID').map(Number);
  if (!genres.every((id) => GENRES.some((genre) => genre.id === id))) {
    throw badRequest('genreID must hold numbers of genres');
  }
  // Unlike their developers, administrators may leave them out.
  return JSON.stringify(genres);
}

/**
 * Checks the account first, so that a mistyped number ends in an answer about the developer and
 * not in a row that belongs to nobody.
 */
function readDeveloper(fields: Fields, { database }: Services): number {
  const id = fields.integer('developer');
  if (!findAccount(database, id)) throw badRequest('There is no such developer');
  return id;
}

/** New values of the columns that the form fills, as far as they were sent. */
function readGame(fields: Fields, services: Services): Row {
  // Fields that were not sent are left out instead of being read as empty. An update relies on
  // this: a column missing here keeps its value.
  const texts = TEXTS.filter((name) => fields.has(name)).map((name) => [
    name,
    fields.text(name, { max: 5_000_000 }),
  ]);
  // Texts and technologies pass through `readChanges`; "a, b," is handed to it as the JSON text of
  // ["a","b"]. Genres and developer have checks of their own and are added afterwards. Spreading
  // `false` adds nothing, so a field that is absent leaves no key behind.
  return {
    ...readChanges(
      new Fields({
        ...Object.fromEntries(texts),
        ...(fields.has('technologies') && {
          technologies: JSON.stringify(entriesOf(fields, 'technologies')),
        }),
      }),
    ),
    ...(fields.has('genreID') && { genres: readGenres(fields) }),
    ...(fields.has('developer') && { developerId: readDeveloper(fields, services) }),
  };
}

/**
 * The game's place in its jam goes along to its developer: with a former one's account it would be
 * lost. It stays where it is if the new one has another game there. Part of a transaction.
 */
function followDeveloper(database: Database, { id, developerId }: Game): void {
  database.run('UPDATE OR IGNORE jamSubmissions SET userId = ? WHERE gameId = ?', developerId, id);
  database.run('DELETE FROM collaborators WHERE gameId = ? AND userId = ?', id, developerId);
}

/**
 * A build that has been checked but not yet stored: `file` is where the upload lies now, `place`
 * is where it will go.
 */
interface NewBuild {
  readonly file: string;
  readonly place: BuildPlace;
  readonly manifest: Manifest;
}

/** The builds that came with a form, for their platforms, and their columns. */
async function readBuilds(fields: Fields, gameId: number) {
  // One version counts for both platforms. It may be missing as long as no build came along.
  const version = fields.optionalText('version', { max: 60 });
  const builds: NewBuild[] = [];
  const columns: Record<string, string> = {};
  // Pairs a platform with the name of its form field. The platform also starts the names of its
  // columns, such as `linuxFile` and `linuxVersion`.
  for (const [platform, name] of [
    ['windows', 'game'],
    ['linux', 'linuxGame'],
  ] as const) {
    // Further files under the same field name are ignored.
    const [file] = fields.files(name);
    if (!file) continue;
    if (!version) throw badRequest('version must not be empty');
    // Whoever is downloading an older one never gets parts of this one.
    const fileName = `${platform}-${Date.now().toString(36)}.zip`;
    // This happens before anything is stored, so an archive that `findProgram` rejects stops the
    // request while the game's present builds are untouched.
    const path = await findProgram(file.path, platform);
    builds.push({
      file: file.path,
      place: buildPlace(gameId, platform, fileName),
      manifest: { path, version },
    });
    columns[`${platform}File`] = fileName;
    columns[`${platform}Version`] = version;
  }
  return { builds, columns, version };
}

/** Games as administrators find, make, change and delete them. */
const gameAdministration: Resource = {
  routes(app, services) {
    const { database, pictures, builds } = services;

    // Called again after waits and within transactions, because a game that was there when the
    // request came may have been deleted since.
    const existingGame = (id: number): Game => {
      const game = findGame(database, id);
      if (!game) throw notFound('There is no such game');
      return game;
    };

    const keepBuilds = async (received: readonly NewBuild[]): Promise<void> => {
      // The archive goes first: if storing it fails, no manifest is written that would describe
      // it.
      for (const { file, place, manifest } of received) {
        await builds.put(place, file);
        await builds.writeManifest(place.manifest, manifest);
      }
    };

    app.get('/api/games/admin', { onRequest: admin }, ({ query }, reply) => {
      // The page query fetches ids alone, although its type promises a whole row; `read` then
      // loads the games one by one.
      const { rows, totalItems } = pageOf<GameRow>(database, query, {
        columns: 'games.id',
        from: 'games JOIN users ON users.id = developerId',
        order: 'games.id DESC',
        searched: 'title',
        numbered: 'games.id',
      });
      const read = ({ id }: GameRow) => {
        const game = database.get<GameRow>(
          `SELECT games.*, users.nick AS developerName
           FROM games JOIN users ON users.id = developerId WHERE games.id = ?`,
          id,
        );
        // A game deleted after its page was looked up gives undefined here.
        return game && toListed(game);
      };
      return sendList(reply, 'games', rows, read, { totalItems });
    });

    app.post('/api/games/create.php', { onRequest: admin, ...takesBuilds }, async ({ body }) => {
      const fields = new Fields(body);
      // An update has no such demand, since there a missing field means that it stays as it is.
      fields.demand([...TEXTS, 'technologies', 'genreID', 'developer']);
      const row: Row = {
        ...readGame(fields, services),
        launchDate: new Date().toISOString(),
        isPublished: true,
        // Its developer shows it to everybody once its page is complete.
        isPrivate: true,
        cover: '',
      };
      return pictures.saving(async (save) => {
        const cover =
          (await saveCover(fields, save)) ?? (await save('games', Buffer.from(PLAIN_COVER), COVER));
        // The number is needed before the row exists, because the places of the builds contain it.
        const id = reserveNumber(database, 'games', row);
        try {
          const received = await readBuilds(fields, id);
          await keepBuilds(received.builds);
          database.transaction(() =>
            insertRow(database, 'games', { id, ...row, cover, ...received.columns }),
          );
          return { lastId: id, cover, gameFile: received.columns['windowsFile'] ?? '' };
        } catch (error) {
          // Removes what was stored under the reserved number. No row has been written at this
          // point that would lead anyone to these files.
          await removeGameFiles(services, { id, cover: '', images: '[]' });
          throw error;
        }
      });
    });

    app.post('/api/games/update.php', { onRequest: admin, ...takesBuilds }, async ({ body }) => {
      const fields = new Fields(body);
      const { id } = existingGame(fields.integer('id'));
      const changes = readGame(fields, services);
      // Reading the builds comes before the new cover is saved and before any build is stored, so
      // a bad archive or a missing version changes nothing.
      const received = await readBuilds(fields, id);
      const { version } = received;
      return pictures.saving(async (save) => {
        const cover = await saveCover(fields, save);
        return builds.changes.take(`games/${id}`, async () => {
          // Nobody would clear away the builds of one that has gone meanwhile.
          existingGame(id);
          await keepBuilds(received.builds);
          const before = database.transaction(() => {
            // Read afresh within the transaction: this is the row whose cover and builds are being
            // replaced, and its file names are needed for clearing up below.
            const game = existingGame(id);
            // Later entries win. A version sent without a build still renames that of the Windows
            // build, provided there is one, and the columns of new builds come after it.
            changeRow(database, 'games', id, {
              ...changes,
              ...(game.windowsFile && version && { windowsVersion: version }),
              ...received.columns,
              ...(cover && { cover }),
            });
            // Looks the game up once more, because `followDeveloper` needs the developer just
            // written, not the one in `game`.
            if ('developerId' in changes) followDeveloper(database, existingGame(id));
            return game;
          });
          // Waits for the transaction, so that a failed update leaves the old cover and the old
          // archives in place.
          if (cover) await pictures.remove('games', before.cover);
          for (const platform of ['windows', 'linux'] as const) {
            const old = before[`${platform}File`];
            // An old archive goes only if a new one came for the same platform. Its manifest needs
            // no removal, as `keepBuilds` has written a new one.
            if (old && received.columns[`${platform}File`]) {
              await builds.remove(buildPlace(id, platform, old).archive);
            }
          }
          return {
            newCover: cover ?? before.cover,
            file: received.columns['windowsFile'] ?? before.windowsFile ?? '',
          };
        });
      });
    });

    app.delete('/api/games/delete.php', { onRequest: admin }, async ({ query }) => {
      const game = existingGame(new Fields(query).integer('id'));
      // The row as read above still tells `removeGameFiles` which files to remove once it has gone
      // from the table.
      database.transaction(() => database.run('DELETE FROM games WHERE id = ?', game.id));
      await removeGameFiles(services, game);
      return {};
    });
  },
};

export default gameAdministration;
