/*
 * Keeps the posts that a game's developers write, with their covers, and serves them as a list or
 * one by one. Readers pass through visibleGame and writers through editableGame. A request that
 * may bring a cover has its words checked first, then the picture is stored, and the words are
 * checked again in the transaction that writes the row; a replaced file is removed after that.
 * Creating also recognises a post that is sent again and overwrites it instead of adding a second
 * one.
 */
import { readAddressWord } from '../data/address-word.ts';
import { findUnheard, readAttempt } from '../data/attempts.ts';
import type { Database } from '../data/database.ts';
import { pageOf } from '../data/page-of.ts';
import type { Pictures, Widths } from '../data/pictures.ts';
import { changeRow, insertRow } from '../data/rows.ts';
import { signedIn } from '../frame/caller.ts';
import { badRequest, notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { takesFiles } from '../frame/forms.ts';
import { sendList } from '../frame/long-lists.ts';
import type { Resource } from '../frame/resource.ts';
import { editableGame, visibleGame, type Game } from '../games/game.ts';

interface Of {
  readonly Params: { readonly post: string };
}

interface Post {
  readonly id: number;
  readonly gameId: number;
  readonly title: string;
  /** HTML. */
  readonly body: string;
  /**
   * Null for a post without a word of its own; UNIQUE lets many rows have null.
   */
  readonly url: string | null;
  /**
   * The file's name within newsFolder, or null without a cover.
   */
  readonly cover: string | null;
  /**
   * Made by toISOString, so comparing two of them as text compares them by time.
   */
  readonly publishDate: string;
}

export const NEWS_COVER: Widths = { large: 1600, medium: 1000, small: 600 };
/**
 * In bytes, 4 × 1024 × 1024 = 4,194,304. A file of exactly this size is refused already.
 */
const MAX_COVER = 4 * 1024 * 1024;
/** Characters of a post. */
const LONGEST = 5_000_000;

/** Where the bucket keeps the covers of a game's posts. */
export const newsFolder = (gameId: number): string => `game-news/${gameId}`;

/** `key` is a post's number or its address word, which always holds a letter. */
function findPost(database: Database, key: string): Post {
  // "2026" is looked up as an id and "version-2" as a url. readPost refuses words made of digits
  // alone, since a post could not be found by one.
  const column = /^\d+$/.test(key) ? 'id' : 'url';
  const post = database.get<Post>(`SELECT * FROM gameNews WHERE ${column} = ?`, key);
  if (!post) throw notFound({ en: 'There is no such post', es: 'Esa noticia no existe' });
  return post;
}

/**
 * Picks what leaves the server: a row read with SELECT * also has gameId and attempt, which stay
 * behind.
 */
const toPost = ({ id, title, body, url, cover, publishDate }: Post) => ({
  id,
  title,
  body,
  url,
  cover,
  publishDate,
});

/**
 * images is stored as JSON text and goes out as a list.
 */
const toGameInfo = ({ id, title, cover, images, urlIdentifier }: Game) => ({
  id,
  title,
  cover,
  images: JSON.parse(images) as string[],
  urlIdentifier,
});

/** What a post says, and the word in its address, which no other post may have. */
function readPost(database: Database, fields: Fields, postId: number | null) {
  // A request without a url gives null, so a change that leaves it out takes the word away from
  // the post.
  const url = fields.has('url') ? readAddressWord(fields, 'url', 160) : null;
  if (url && /^\d+$/.test(url)) {
    throw badRequest({
      en: 'The url slug needs a letter',
      es: 'El fragmento url necesita una letra',
    });
  }
  // IS NOT copes with null. For a new post the test is "id IS NOT NULL", which holds for every
  // row, while "id != NULL" would match none and let a taken word through. With postId 7, row 7 is
  // passed over, so a post may keep its own word.
  if (url && database.get('SELECT 1 FROM gameNews WHERE url = ? AND id IS NOT ?', url, postId)) {
    throw badRequest({
      en: 'This url slug is already taken',
      es: 'Este fragmento url ya está en uso',
    });
  }
  return {
    title: fields.visibleText('title', 260),
    body: fields.text('body', { min: 1, max: LONGEST }),
    url,
  };
}

/** The new cover's name; empty when the request carries none. */
async function saveCover(fields: Fields, gameId: number, save: Pictures['save']): Promise<string> {
  // Takes the first file of the field and ignores further ones.
  const [cover] = fields.files('cover');
  if (!cover) return '';
  if (cover.length >= MAX_COVER) {
    throw badRequest({
      en: 'The cover must be under 4 MB',
      es: 'La carátula debe pesar menos de 4 MB',
    });
  }
  return save(newsFolder(gameId), cover, NEWS_COVER);
}

/** What the developers of a game tell those who play it. */
const gameNews: Resource = {
  schema: [
    `CREATE TABLE gameNews (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      title TEXT NOT NULL,
      body TEXT NOT NULL,
      url TEXT UNIQUE,
      cover TEXT,
      publishDate TEXT NOT NULL
    ) STRICT;
    CREATE INDEX newsOfGame ON gameNews (gameId, publishDate);`,
    'ALTER TABLE gameNews ADD COLUMN attempt TEXT;',
  ],

  routes(app, { database, pictures }) {
    const user = { onRequest: signedIn };
    const withCover = { ...user, ...takesFiles };

    app.get('/api/game-news', async (request, reply) => {
      const { query, caller } = request;
      const fields = new Fields(query);
      const game = visibleGame(database, fields.text('gameId'), caller);
      // Leaving withoutBody out counts as false.
      const isBrief = fields.has('withoutBody') && fields.flag('withoutBody');
      // The body is read as empty text here, and the full list fetches each one later. mostRows is
      // set for that list alone, where a single post may have up to 5,000,000 characters.
      const { rows, totalItems } = pageOf<Post>(database, query, {
        columns: "id, title, url, cover, publishDate, '' AS body",
        from: 'gameNews',
        where: 'gameId = ?',
        values: [game.id],
        order: 'publishDate DESC, id DESC',
        searched: 'title',
        limit: 6,
        ...(!isBrief && { mostRows: 10 }),
      });
      const list = { totalItems, gameInfo: toGameInfo(game) };
      if (isBrief) return { ...list, gameNews: rows.map(toPost) };
      // Reads one post in full by its number. It gives undefined if the post was deleted after the
      // page was read.
      const read = ({ id }: Post) => {
        const post = database.get<Post>('SELECT * FROM gameNews WHERE id = ?', id);
        return post && toPost(post);
      };
      return sendList(reply, 'gameNews', rows, read, list);
    });

    app.get<Of>('/api/game-news/:post', ({ params, caller }) => {
      const post = findPost(database, params.post);
      // Comes before the answer is put together, so a post is shown only to those who may see its
      // game.
      const game = visibleGame(database, post.gameId, caller);
      return { gameNew: toPost(post), gameInfo: toGameInfo(game) };
    });

    app.post('/api/game-news', withCover, async ({ body, account }) => {
      const fields = new Fields(body);
      const game = editableGame(database, fields.integer('gameId'), account);
      // Taken before the cover is stored, so it tells when the request came in, not when it was
      // done. The check against an earlier sending relies on that.
      const publishDate = new Date().toISOString();
      // One match among title, body and url within the same game is enough, so a post is
      // recognised even if its author changed some of the words before sending it again.
      const findEarlier = () =>
        findUnheard<Post>(
          database,
          'gameNews',
          fields,
          'gameId = ? AND (title = ? OR body = ? OR url = ?)',
          game.id,
          fields.text('title'),
          fields.text('body', { max: LONGEST }),
          fields.optionalText('url') ?? '',
        );
      // The result is dropped: this call refuses bad words before any work goes into the picture.
      readPost(database, fields, findEarlier()?.id ?? null);
      return pictures.saving(async (save) => {
        const newCover = await saveCover(fields, game.id, save);
        const { newId, replaced } = database.transaction(() => {
          // Asked again because the game or the account's right to it may have changed while the
          // cover was stored.
          editableGame(database, game.id, account);
          const unheard = findEarlier();
          // Two sendings can overtake each other. If one starts at 10:00:00 with a slow cover and
          // the next, started at 10:00:05, is stored first, the slow one finds the later time here
          // and gives up, so it does not overwrite newer words.
          if (unheard && unheard.publishDate > publishDate) {
            throw badRequest('This post has been sent once more since');
          }
          // Another post may have taken the word while the picture was made.
          const post = readPost(database, fields, unheard?.id ?? null);
          // A repeat without a cover sets null and so drops the earlier one, as the new sending
          // stands for the whole post.
          const cover = newCover || null;
          const row = {
            ...post,
            gameId: game.id,
            cover,
            publishDate,
            attempt: readAttempt(fields),
          };
          // The row keeps its number, so links to the post by number go on working.
          if (unheard) changeRow(database, 'gameNews', unheard.id, row);
          return {
            newId: unheard?.id ?? insertRow(database, 'gameNews', row),
            replaced: unheard?.cover ?? null,
          };
        });
        // Null when the post is new or the earlier sending had no cover.
        await pictures.remove(newsFolder(game.id), replaced);
        return { newId, newCover };
      });
    });

    app.put<Of>('/api/game-news/:post', withCover, async ({ params, body, account }) => {
      const fields = new Fields(body);
      // The game is that of the stored post. A gameId in the request is not looked at, so naming a
      // game of one's own gives no right to another's post.
      const { id, gameId } = findPost(database, params.post);
      editableGame(database, gameId, account);
      readPost(database, fields, id);
      return pictures.saving(async (save) => {
        const newCover = await saveCover(fields, gameId, save);
        const replaced = database.transaction(() => {
          const post = readPost(database, fields, id);
          // Read anew, as another change may have replaced the cover meanwhile, and the name found
          // here is the one to remove. If the post has been deleted since, this ends in "not
          // found".
          const { cover } = findPost(database, params.post);
          // publishDate is not touched, so a changed post keeps its place in the list.
          changeRow(database, 'gameNews', id, { ...post, cover: newCover || cover });
          return cover;
        });
        // Without a new cover, replaced names the file that the post still uses.
        if (newCover) await pictures.remove(newsFolder(gameId), replaced);
        return { newCover };
      });
    });

    app.delete<Of>('/api/game-news/:post', user, async ({ params, account }) => {
      const { id, gameId, cover } = findPost(database, params.post);
      editableGame(database, gameId, account);
      // The row goes before the file, so a failure between the two leaves a spare file and not a
      // post whose cover is missing.
      database.transaction(() => database.run('DELETE FROM gameNews WHERE id = ?', id));
      await pictures.remove(newsFolder(gameId), cover);
      return {};
    });
  },
};

export default gameNews;
