/*
 * Registers the routes through which a signed-in user changes a game that editableGame lets them
 * edit. Each route looks the game up first, then reads the request's fields, and writes to the row
 * inside a database transaction. Routes that take uploads do their slow picture work before the
 * transaction and look the game up again within it, because the row may have changed during the
 * wait. Files that a change has replaced or dropped are removed after the row no longer names
 * them. The images and videos columns hold lists as JSON text, which the routes parse, extend or
 * filter, and write back.
 */
import { GAME_SECTIONS } from '../../../web/kernel/styles/page-sections.ts';
import { readAddressWord } from '../../data/address-word.ts';
import { readStyles } from '../../data/styles.ts';
import { changeRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { takesFiles } from '../../frame/forms.ts';
import type { Resource } from '../../frame/resource.ts';
import { checkAddress, isTaken } from '../../games/address.ts';
import { addVideos, readChanges } from '../../games/changes.ts';
import { editableGame } from '../../games/game.ts';
import { addScreenshots, saveCover, saveFavicon, saveScreenshots } from '../../games/pictures.ts';

interface Of {
  readonly Params: { readonly game: string };
}

/**
 * Reads the JSON text of the images or videos column. The cast is not checked at run time, so the
 * column has to hold an array of strings.
 */
const listOf = (text: string) => JSON.parse(text) as string[];

/** What the developers change about their game, on its page and on theirs. */
const gameEditing: Resource = {
  routes(app, services) {
    const { database, pictures, storage } = services;
    const user = { onRequest: signedIn };
    const withFiles = { ...user, ...takesFiles };

    // The number of the game being edited goes along with the address, as it does for checkAddress
    // in the update route.
    app.get<Of>('/api/games/:game/url-identifier-exists', user, ({ params, query, account }) => {
      const game = editableGame(database, params.game, account);
      return {
        alreadyExists: isTaken(services, new Fields(query).text('urlIdentifier'), {
          gameId: game.id,
        }),
      };
    });

    app.put<Of>('/api/games/:game/update', withFiles, async ({ params, body, account }) => {
      const fields = new Fields(body);
      const game = editableGame(database, params.game, account);
      // A copy, so that the address can be added below without altering the object that
      // readChanges returned.
      const changes = { ...readChanges(fields) };
      // The address is looked at only if the form holds the field; without it the column is not
      // part of the change.
      if (fields.has('urlIdentifier')) {
        const word = readAddressWord(fields);
        // Its result is not used, so a refusal has to come as an exception. It comes before the
        // first picture is saved.
        checkAddress(services, word, { gameId: game.id });
        changes['urlIdentifier'] = word;
      }
      // Without the field there is nothing to add, and addVideos gets an empty list beside the
      // stored one.
      const newVideos = fields.has('videos') ? fields.jsonList('videos') : [];
      await pictures.saving(async (save) => {
        const cover = await saveCover(fields, save);
        const added = await saveScreenshots(fields, save);
        const favicon = await saveFavicon(storage, game.id, fields);
        // The transaction hands back the cover that the row held just before this change. That
        // name, not the one read at the start of the request, belongs to the file that has to go.
        const replaced = database.transaction(() => {
          // Other changes may have come in while the pictures were made.
          const { images, videos, cover: present } = editableGame(database, game.id, account);
          // A cover or favicon that was not sent spreads nothing into the change, so its column
          // keeps its value. Images and videos are written in either case, built from the lists
          // just read.
          changeRow(database, 'games', game.id, {
            ...changes,
            images: JSON.stringify(addScreenshots(images, added)),
            videos: JSON.stringify(addVideos(videos, newVideos)),
            ...(cover && { cover }),
            ...(favicon && { favicon }),
          });
          return present;
        });
        // Without a new cover, the name in "replaced" is still the one in use and its file must
        // stay. The removal waits for the transaction, so a failed change doesn't cost the game
        // its present cover.
        if (cover) await pictures.remove('games', replaced);
      });
      return {};
    });

    app.put<Of>('/api/games/:game/update-cover', withFiles, async ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      return pictures.saving(async (save) => {
        const newCover = await saveCover(new Fields(body), save);
        // The cover is optional in the general update but is the whole point here. Throwing at
        // this place leaves the row as it was.
        if (!newCover) throw badRequest('cover must be a file');
        const replaced = database.transaction(() => {
          // Read again after the wait for the picture. If two covers arrive at once, the request
          // that commits second finds the first one's cover here and removes that file, so it is
          // not left behind.
          const { cover } = editableGame(database, game.id, account);
          changeRow(database, 'games', game.id, { cover: newCover });
          return cover;
        });
        await pictures.remove('games', replaced);
        return { newCover };
      });
    });

    app.put<Of>('/api/games/:game/upload-images', withFiles, async ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      return pictures.saving(async (save) => {
        const added = await saveScreenshots(new Fields(body), save);
        return database.transaction(() => {
          // With the list from before the wait, two uploads at the same time would each write
          // their own version and the later would drop the earlier one's pictures. The fresh list
          // already holds them.
          const { images: present } = editableGame(database, game.id, account);
          const images = addScreenshots(present, added);
          changeRow(database, 'games', game.id, { images: JSON.stringify(images) });
          // The answer is the complete list after the change, not just the pictures that were
          // added.
          return { images };
        });
      });
    });

    app.put<Of>('/api/games/:game/delete-image', user, async ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      const name = new Fields(body).text('imageName');
      const images = listOf(game.images);
      // The name has to be in this game's own list. The removal below gets only a folder and a
      // name, so this check is what keeps a request from deleting a picture of another game.
      if (!images.includes(name)) throw notFound('There is no such image');
      // The filter drops every entry with that name: without "a", the list ["a","b","a"] becomes
      // ["b"].
      const others = JSON.stringify(images.filter((image) => image !== name));
      database.transaction(() => changeRow(database, 'games', game.id, { images: others }));
      // The row comes first: if changing it fails, the file is still there for the list that names
      // it.
      await pictures.remove('games', name);
      return {};
    });

    app.put<Of>('/api/games/:game/attach-video', user, ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      // Nothing is awaited between reading the game and writing the row, so the list can't change
      // in between and needs no second look, unlike in the upload routes.
      const videos = addVideos(game.videos, [new Fields(body).text('video')]);
      database.transaction(() =>
        changeRow(database, 'games', game.id, { videos: JSON.stringify(videos) }),
      );
      return { videos };
    });

    app.put<Of>('/api/games/:game/delete-video', user, ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      const address = new Fields(body).text('videoName');
      // An address that is not in the list filters out nothing. The same list is then written back
      // and the answer is a success, whereas an unknown image gives a 404.
      const others = JSON.stringify(listOf(game.videos).filter((video) => video !== address));
      database.transaction(() => changeRow(database, 'games', game.id, { videos: others }));
      return {};
    });

    app.put<Of>('/api/games/:game/update-styles', user, ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      // The sections come from the module that the web side has for its page styles, so both sides
      // go by one list of them.
      const styles = readStyles(new Fields(body), GAME_SECTIONS);
      database.transaction(() => changeRow(database, 'games', game.id, { styles }));
      return {};
    });
  },
};

export default gameEditing;
