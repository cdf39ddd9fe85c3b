/*
 * Gives out range addresses for downloading a game's builds, and lets those who may edit the game
 * upload, replace or remove them. A new build takes three calls in order: init-upload starts it at
 * a waiting place, complete-upload finishes it there, and update-game-version releases it and
 * writes it into the games row. Replacing and removing go through builds.changes under the same
 * key for a game, and both read the game again once inside. The two counter routes need no
 * account.
 */
import { buildPlace, PLATFORMS, waitingPlace } from '../../bucket/builds.ts';
import { PART_SIZE } from '../../bucket/uploads.ts';
import { changeRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { senderOf } from '../../frame/sender.ts';
import { Tries } from '../../frame/tries.ts';
import { editableGame, findGame, visibleGame } from '../../games/game.ts';
import { readNewBuilds } from '../../games/new-builds.ts';
import { readArchiveName, readBuildSize, readParts } from '../../games/upload-fields.ts';
import { hasGame } from './library.ts';

interface Of {
  readonly Params: { readonly game: string };
}

const user = { onRequest: signedIn };

/** Downloads of the builds of published games, and how their developers replace them. */
const gameBuilds: Resource = {
  chore: ({ builds }) => builds.removeOld(),

  routes(app, { database, builds }) {
    app.get<Of>('/api/games/:game/prepare-download', user, async (request) => {
      const { params, account } = request;
      const fields = new Fields(request.query);
      const os = fields.text('os').toLowerCase();
      // The find narrows free text to one of PLATFORMS, since the result is used below to form the
      // column names, as html gives htmlFile and htmlVersion.
      const platform = PLATFORMS.find((name) => name === os);
      if (!platform) throw badRequest(`os must be one of: ${PLATFORMS.join(', ')}`);
      const owned = findGame(database, params.game);
      // A game from the caller's library skips visibleGame, so hiding it doesn't end its
      // downloads. A ban does end this shortcut, and visibleGame then decides.
      const game =
        owned && !owned.bannedSince && hasGame(database, account.id, owned.id)
          ? owned
          : visibleGame(database, params.game, account);
      const fileName = game[`${platform}File`];
      if (!fileName) {
        throw notFound({ en: 'There is no such build', es: 'Esa versión del juego no existe' });
      }
      if (platform === 'html' && !game.htmlDownloadable) {
        throw forbidden({
          en: 'This game can only be played on its page',
          es: 'Este juego solo se puede jugar en su página',
        });
      }

      const { archive } = buildPlace(game.id, platform, fileName);
      const size = await builds.sizeOf(archive);
      // Only null means that there is no archive; a size of 0 goes on and gives an empty list of
      // urls.
      if (size === null) {
        throw notFound({ en: 'There is no such build', es: 'Esa versión del juego no existe' });
      }
      const start = fields.optionalInteger('start', { max: size }) ?? 0;
      const address = builds.addresses.of(archive);
      // Both ends of a byte range are inclusive, hence the - 1. If PART_SIZE were 10, a size of 25
      // with start 5 would give ceil(20 / 10) = 2 addresses, for bytes 5-14 and 15-24.
      const urls = Array.from({ length: Math.ceil((size - start) / PART_SIZE) }, (_, index) => {
        const first = start + index * PART_SIZE;
        const last = Math.min(first + PART_SIZE, size) - 1;
        return `${address}?Range=bytes%3D${first}-${last}`;
      });
      const version = game[`${platform}Version`];
      return { urls, fileName: archive.slice(1), fileSize: size, version };
    });

    app.put<Of>('/api/games/:game/init-upload', user, ({ params, body, account }) => {
      const fields = new Fields(body);
      const { id } = editableGame(database, params.game, account);
      const platform = fields.oneOf('version', PLATFORMS);
      const place = buildPlace(id, platform, readArchiveName(fields));
      return builds.startUpload(waitingPlace(place), readBuildSize(fields));
    });

    // The place is worked out anew from version and archive name, so a client must send the same
    // ones as to init-upload.
    app.put<Of>('/api/games/:game/complete-upload', user, async ({ params, body, account }) => {
      const fields = new Fields(body);
      const { id } = editableGame(database, params.game, account);
      const place = buildPlace(id, fields.oneOf('version', PLATFORMS), readArchiveName(fields));
      await builds.completeUpload(
        [waitingPlace(place)],
        fields.text('uploadId'),
        readParts(fields),
      );
      return {};
    });

    // Comes after the uploads: only now do players get the new builds.
    app.put<Of>('/api/games/:game/update-game-version', user, ({ params, body, account }) => {
      const { id } = editableGame(database, params.game, account);
      // The first read refuses callers who may not edit and gives the id for the key. The second
      // is the one to build on, as an earlier change may have altered the row meanwhile.
      return builds.changes.take(`games/${id}`, async () => {
        const { changes, added, replaced } = await readNewBuilds(
          new Fields(body),
          editableGame(database, id, account),
          builds,
          (platform, file) => buildPlace(id, platform, file),
        );
        // If the release fails, the row still names the old builds. Their archives go last, so
        // that the row doesn't name one that is already removed.
        await builds.release(added);
        database.transaction(() => changeRow(database, 'games', id, changes));
        // The manifest and the unpacked files are those of the new build already.
        await builds.remove(...replaced.map(({ archive }) => archive));
        return {};
      });
    });

    app.put<Of>('/api/games/:game/remove-version', user, ({ params, body, account }) => {
      const platform = new Fields(body).oneOf('version', PLATFORMS);
      const { id } = editableGame(database, params.game, account);
      return builds.changes.take(`games/${id}`, async () => {
        // Of two requests that remove a game's last two builds, the later must see the result of
        // the earlier, or both would pass the check below.
        const game = editableGame(database, id, account);
        const file = game[`${platform}File`];
        if (!file) {
          throw notFound({ en: 'The game has no such build', es: 'El juego no tiene esa versión' });
        }
        if (PLATFORMS.every((other) => other === platform || !game[`${other}File`])) {
          throw badRequest('A game keeps at least one build');
        }
        // A column name can't be a bound value, so platform is written into the SQL after oneOf
        // has limited it. The version becomes '' because its column is NOT NULL.
        database.transaction(() =>
          database.run(
            `UPDATE games SET ${platform}File = NULL, ${platform}Version = '' WHERE id = ?`,
            id,
          ),
        );
        const { archive, manifest, data } = buildPlace(id, platform, file);
        // No new build takes over the manifest and data here, so they go along with the archive.
        await builds.remove(archive, manifest, data);
        return {};
      });
    });

    for (const counter of ['downloads', 'plays']) {
      /** Of one sender and game: nobody makes a game the most popular one alone. */
      const counted = new Tries(30, 60);
      app.put<Of>(`/api/games/:game/increment-${counter}`, async (request) => {
        // Text that is no number becomes NaN and matches no row. Unknown games are refused before
        // they use up a try.
        const id = Number(request.params.game);
        if (!database.get('SELECT 1 FROM games WHERE id = ?', id)) {
          throw notFound({ en: 'There is no such game', es: 'Ese juego no existe' });
        }
        // A rejection by count becomes false, and the sender gets the same empty answer as for a
        // counted request.
        const isCounted = await counted.count(`${senderOf(request)} ${id}`).then(
          () => true,
          () => false,
        );
        if (!isCounted) return {};
        database.transaction(() =>
          database.run(`UPDATE games SET ${counter} = ${counter} + 1 WHERE id = ?`, id),
        );
        return {};
      });
    }
  },
};

export default gameBuilds;
