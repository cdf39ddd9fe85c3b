/*
 * Keeps the pendingGames table and answers the requests that list, show, change and delete its
 * rows and take in their builds. Handlers look the game up for the calling account first; those
 * that then wait on files look it up again inside the transaction, because the row can change or
 * go in the meantime. A build comes in three requests: init-upload, complete-upload, then
 * update-pending-game-version, which writes it into the row. Where a write replaces files, the old
 * ones go only after the row has stopped naming them.
 */
import { confirmPassword } from '../../accounts/confirmation.ts';
import { pendingBuildPlace, PLATFORMS, waitingPlace } from '../../bucket/builds.ts';
import { readAddressWord } from '../../data/address-word.ts';
import { changeRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import type { Resource } from '../../frame/resource.ts';
import { checkAddress } from '../../games/address.ts';
import { readChanges } from '../../games/changes.ts';
import { removePendingGameFiles } from '../../games/files.ts';
import { readNewBuilds } from '../../games/new-builds.ts';
import {
  approvedNumber,
  editablePendingGame,
  type PendingGame,
  toPendingGame,
  visiblePendingGame,
} from '../../games/pending-game.ts';
import { addScreenshots, saveCover, saveScreenshots } from '../../games/pictures.ts';
import { relatedGames } from '../../games/related.ts';
import { readArchiveName, readBuildSize, readParts } from '../../games/upload-fields.ts';
import { jamOfGame } from '../../jams/record.ts';

/**
 * The path gives the number as text, while later lookups in the same handler pass the numeric id
 * of the row already found.
 */
interface Of {
  readonly Params: { readonly game: string };
}

/**
 * Rows store bare picture names, so a name in cover or images means something only together with
 * this folder. A new value here would leave existing rows without their pictures.
 */
const FOLDER = 'pending-games';

/** Games that wait for approval, and their builds. */
const pendingGames: Resource = {
  schema: [
    // The first table of this name, of builds alone, never had a row.
    `DROP TABLE IF EXISTS pendingGames;
    CREATE TABLE pendingGames (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      developerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      title TEXT NOT NULL,
      shortDescription TEXT NOT NULL,
      description TEXT NOT NULL,
      requirements TEXT NOT NULL,
      engine TEXT NOT NULL,
      technologies TEXT NOT NULL,
      genres TEXT NOT NULL,
      teamSize INTEGER,
      collaborators TEXT NOT NULL DEFAULT '[]',
      urlIdentifier TEXT UNIQUE,
      cover TEXT NOT NULL,
      images TEXT NOT NULL DEFAULT '[]',
      codeAndTutorials TEXT NOT NULL DEFAULT '[]',
      windowsFile TEXT,
      macFile TEXT,
      linuxFile TEXT,
      htmlFile TEXT,
      windowsVersion TEXT NOT NULL DEFAULT '',
      macVersion TEXT NOT NULL DEFAULT '',
      linuxVersion TEXT NOT NULL DEFAULT '',
      htmlVersion TEXT NOT NULL DEFAULT '',
      htmlResolution TEXT NOT NULL DEFAULT '',
      htmlDownloadable INTEGER NOT NULL DEFAULT 1,
      immediatePublish INTEGER NOT NULL DEFAULT 0,
      uploadDate TEXT NOT NULL
    ) STRICT;
    CREATE INDEX pendingGamesOfDeveloper ON pendingGames (developerId);`,
    'ALTER TABLE pendingGames ADD COLUMN attempt TEXT;',
  ],

  routes(app, services) {
    const { database, builds, pictures } = services;
    const user = { onRequest: signedIn };
    const withFiles = { ...user, ...takesFiles };

    app.get('/api/pending-games/personal', user, async ({ account }) => {
      const games = database.all<PendingGame>(
        'SELECT * FROM pendingGames WHERE developerId = ? ORDER BY id DESC',
        account.id,
      );
      // Promise.all keeps the order of games, so covers[index] below belongs to games[index]. One
      // cover that fails to load fails the whole list.
      const covers = await Promise.all(
        games.map(({ cover }) => pictures.toBase64(FOLDER, cover, 'medium')),
      );
      return {
        pendingGames: games.map(({ id, title }, index) => ({
          id,
          title,
          cover: `data:image/jpeg;base64,${covers[index]}`,
        })),
      };
    });

    app.get<Of>('/api/pending-games/:game', user, async ({ params, account }) => {
      // Asked before the pending row is looked up, so a number that has been approved is answered
      // with approvedAs alone.
      const approvedAs = approvedNumber(database, params.game);
      if (approvedAs) return { approvedAs };
      const game = visiblePendingGame(database, params.game, account);
      return {
        game: {
          ...(await toPendingGame(services, game)),
          jam: jamOfGame(database, { gameId: game.id, isPendingGame: true }),
        },
        related: relatedGames(database, { developerId: game.developerId, genres: game.genres }),
      };
    });

    app.get<Of>(
      '/api/pending-games/:game/personal-data-about-pending-game',
      user,
      ({ params, account }) => {
        const { developerId } = visiblePendingGame(database, params.game, account);
        return {
          userId: account.id,
          role: account.role,
          isDeveloper: developerId === account.id,
        };
      },
    );

    app.put<Of>('/api/pending-games/:game/update', withFiles, async ({ params, body, account }) => {
      const fields = new Fields(body);
      const game = editablePendingGame(database, params.game, account);
      // A copy, so that urlIdentifier can be added without touching the object that readChanges
      // returned.
      const changes = { ...readChanges(fields) };
      // A request without the field leaves the address as it is. The column is UNIQUE, so a word
      // that another pending game holds could not be written in any case.
      if (fields.has('urlIdentifier')) {
        const word = readAddressWord(fields);
        checkAddress(services, word, { pendingGameId: game.id });
        changes['urlIdentifier'] = word;
      }
      await pictures.saving(async (save) => {
        const cover = await saveCover(fields, save, FOLDER);
        const added = await saveScreenshots(fields, save, FOLDER);
        // The row is read again because saving files took time. If images was ["a"] at the start
        // and another request has added "c" since, the new names join ["a","c"], and "c" is not
        // lost.
        const replaced = database.transaction(() => {
          const { images, cover: present } = editablePendingGame(database, game.id, account);
          // Pictures come after the changes and so win over a field of the same name. Without a
          // new cover the last spread adds nothing, and the column keeps its value.
          const withPictures = {
            ...changes,
            images: JSON.stringify(addScreenshots(images, added)),
            ...(cover && { cover }),
          };
          changeRow(database, 'pendingGames', game.id, withPictures);
          return present;
        });
        // Waits for the transaction: if that throws, the row still names the old cover, which must
        // then exist. The name was read in the transaction, so it is the one that this write
        // displaced.
        if (cover) await pictures.remove(FOLDER, replaced);
      });
      return {};
    });

    app.put<Of>('/api/pending-games/:game/update-cover', withFiles, async (request) => {
      const { params, body, account } = request;
      const game = editablePendingGame(database, params.game, account);
      return pictures.saving(async (save) => {
        const cover = await saveCover(new Fields(body), save, FOLDER);
        // Unlike in the general update, the cover is all that this request is about, so its
        // absence is an error.
        if (!cover) throw badRequest('cover must be a file');
        // Comes before the transaction, so a new cover that cannot be read back leaves the row and
        // the old cover untouched.
        const newCover = await pictures.toBase64(FOLDER, cover);
        const replaced = database.transaction(() => {
          const { cover: present } = editablePendingGame(database, game.id, account);
          changeRow(database, 'pendingGames', game.id, { cover });
          return present;
        });
        await pictures.remove(FOLDER, replaced);
        return { newCover };
      });
    });

    app.put<Of>('/api/pending-games/:game/upload-images', withFiles, async (request) => {
      const { params, body, account } = request;
      const { id } = editablePendingGame(database, params.game, account);
      // The result is the whole list after the addition, not just the new names, and the answer
      // carries every picture in that order.
      const names = await pictures.saving(async (save) => {
        const added = await saveScreenshots(new Fields(body), save, FOLDER);
        return database.transaction(() => {
          const { images } = editablePendingGame(database, id, account);
          const names = addScreenshots(images, added);
          changeRow(database, 'pendingGames', id, { images: JSON.stringify(names) });
          return names;
        });
      });
      return { images: await Promise.all(names.map((name) => pictures.toBase64(FOLDER, name))) };
    });

    app.put<Of>('/api/pending-games/:game/delete-image', user, async (request) => {
      const { params, body, account } = request;
      const game = editablePendingGame(database, params.game, account);
      const name = new Fields(body).text('imageName');
      const images = JSON.parse(game.images) as string[];
      // Pending games share one folder, so the name must be in this game's own list before the
      // file is removed.
      if (!images.includes(name)) throw notFound('There is no such image');
      const others = JSON.stringify(images.filter((image) => image !== name));
      // Nothing is awaited between reading images and this write, so no other request in this
      // process can change the list in between.
      database.transaction(() => changeRow(database, 'pendingGames', game.id, { images: others }));
      await pictures.remove(FOLDER, name);
      return {};
    });

    /** Where the build may go that a request is about: to its place, or to wait for an update. */
    const placesOf = (fields: Fields, id: number) => {
      // Both upload requests work out their places here, so they must send the same archive name
      // and isHtmlGame to arrive at the same ones.
      const place = pendingBuildPlace(id, readArchiveName(fields), fields.flag('isHtmlGame'));
      return { place, waiting: waitingPlace(place) };
    };

    app.post<Of>(
      '/api/pending-games/:game/init-upload',
      user,
      async ({ params, body, account }) => {
        const fields = new Fields(body);
        const game = editablePendingGame(database, params.game, account);
        const { place, waiting } = placesOf(fields, game.id);
        // True when the row already names this file for some platform: "a.zip" matches a
        // windowsFile of "a.zip". Every entry of PLATFORMS needs a column named this way.
        const isAnnounced = PLATFORMS.some(
          (platform) => game[`${platform}File`] === fields.text('fileName'),
        );
        // With "a.zip" in the row and no whole build in its place, the upload goes straight there.
        // Once one is whole, a second "a.zip" waits, as does a "b.zip" that the row does not name.
        const isFirst = isAnnounced && !(await builds.isWhole(place));
        return builds.startUpload(isFirst ? place : waiting, readBuildSize(fields));
      },
    );

    app.put('/api/pending-games/complete-upload', user, async ({ body, account }) => {
      const fields = new Fields(body);
      const game = editablePendingGame(database, fields.integer('pendingGameId'), account);
      const { place, waiting } = placesOf(fields, game.id);
      try {
        // Gets both places, since the choice made at init-upload is not kept in the row.
        await builds.completeUpload([place, waiting], fields.text('uploadId'), readParts(fields));
      } finally {
        // The game may have gone while its build was unpacked, which would stay for ever.
        const isThere = database.get('SELECT 1 FROM pendingGames WHERE id = ?', game.id);
        if (!isThere) await removePendingGameFiles(services, game);
      }
      return {};
    });

    // Comes after the uploads.
    app.put<Of>(
      '/api/pending-games/:game/update-pending-game-version',
      user,
      ({ params, body, account }) => {
        const { id } = editablePendingGame(database, params.game, account);
        return builds.changes.take(`pending-games/${id}`, async () => {
          const { changes, added, replaced } = await readNewBuilds(
            new Fields(body),
            // Refuses when it has been approved meanwhile, without these builds.
            editablePendingGame(database, id, account),
            builds,
            (platform, file) => pendingBuildPlace(id, file, platform === 'html'),
            { isApproved: false },
          );
          // The order matters: new builds are released before the row names them, and the replaced
          // ones go after it has stopped doing so. A failure on the way leaves the row naming its
          // old builds, which are still there.
          await builds.release(added);
          database.transaction(() => {
            // Called only for its refusal, as the game may have changed state while the builds
            // were released.
            editablePendingGame(database, id, account);
            changeRow(database, 'pendingGames', id, changes);
          });
          await builds.remove(...replaced.flatMap(({ archive, manifest }) => [archive, manifest]));
          return {};
        });
      },
    );

    app.delete<Of>('/api/pending-games/:game', user, async ({ params, query, account }) => {
      // Takes a moment, in which the game may be approved.
      await confirmPassword(account, query);
      const game = editablePendingGame(database, params.game, account);
      // Narrower than the lookup above: being allowed to edit a game is not enough to delete it.
      if (game.developerId !== account.id) throw forbidden('Only its developer deletes a game');
      // The row goes before the files, so it never names files already removed. An upload that
      // completes afterwards finds no row and clears up after itself.
      database.transaction(() => database.run('DELETE FROM pendingGames WHERE id = ?', game.id));
      await removePendingGameFiles(services, game);
      return {};
    });

    app.get('/api/pending-games/download', user, ({ query, account }) => {
      const fields = new Fields(query);
      const game = visiblePendingGame(database, fields.integer('id'), account);
      // An os of "mac" reads macFile, which is null when the game has no build for that platform.
      const file = game[`${fields.oneOf('os', PLATFORMS)}File`];
      if (!file) {
        throw notFound({ en: 'There is no such build', es: 'Esa versión del juego no existe' });
      }
      return { url: builds.addresses.sign('GET', pendingBuildPlace(game.id, file, false).archive) };
    });
  },
};

export default pendingGames;
