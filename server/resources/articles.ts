/*
 * Stores and serves articles: listing them is open to everybody, while posting, editing and
 * deleting need an administrator. Where a request changes a cover, the new picture is saved first,
 * then the row is written in a transaction, and only then is the old picture removed. That order
 * keeps a row from naming a cover that was deleted ahead of it.
 */
import { findUnheard, readAttempt } from '../data/attempts.ts';
import { readColumns, text, type Columns } from '../data/columns.ts';
import { pageOf } from '../data/page-of.ts';
import type { Widths } from '../data/pictures.ts';
import { changeRow, insertRow } from '../data/rows.ts';
import { admin } from '../frame/caller.ts';
import { notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { takesFiles } from '../frame/forms.ts';
import { sendList } from '../frame/long-lists.ts';
import type { Resource } from '../frame/resource.ts';

const PER_PAGE = 10;

const COVER: Widths = { large: 1920, medium: 960, small: 480 };

/**
 * Posting and editing share these limits. Only posting demands that the fields are there: an edit
 * may send just a title.
 */
const COLUMNS: Columns = {
  title: text(1, 50),
  content: text(1, 1_000_000),
  author: text(1, 60),
};

/** The platform's own posts, on the home page. Title and content are HTML. */
const articles: Resource = {
  schema: [
    `CREATE TABLE articles (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      title TEXT NOT NULL,
      content TEXT NOT NULL,
      author TEXT NOT NULL,
      publishDate TEXT NOT NULL,
      cover TEXT NOT NULL
    ) STRICT;`,
    'ALTER TABLE articles ADD COLUMN attempt TEXT;',
  ],

  routes(app, { database, pictures }) {
    // Doubles as the check that an article exists. It tests the row and not the cover, as an
    // article without a picture holds an empty string.
    const coverOf = (id: number): string => {
      const article = database.get<{ cover: string }>(
        'SELECT cover FROM articles WHERE id = ?',
        id,
      );
      if (!article) throw notFound('There is no such article');
      return article.cover;
    };

    // The page is chosen by ids alone, and the articles are then read one by one through sendList,
    // since a content may be up to a million long.
    app.get('/api/articles', ({ query }, reply) => {
      const { rows, totalItems } = pageOf<{ id: number }>(database, query, {
        columns: 'id',
        from: 'articles',
        order: 'publishDate DESC, id DESC',
        searched: 'title',
        numbered: 'id',
        limit: PER_PAGE,
      });
      const read = ({ id }: { id: number }) =>
        database.get(
          'SELECT id, title, content, author, publishDate, cover FROM articles WHERE id = ?',
          id,
        );
      return sendList(reply, 'articles', rows, read, { totalItems });
    });

    app.post('/api/articles', { onRequest: admin, ...takesFiles }, ({ body }) => {
      const fields = new Fields(body);
      fields.demand(Object.keys(COLUMNS));
      const texts = readColumns(fields, COLUMNS);
      const [picture] = fields.files('cover');
      const attempt = readAttempt(fields);
      return pictures.saving(async (save) => {
        const newCover = picture ? await save('articles', picture, COVER) : '';
        const row = { ...texts, publishDate: new Date().toISOString(), cover: newCover, attempt };
        // Search and write share a transaction, so that no other write comes between finding no
        // earlier row and inserting one.
        const { newId, unheard } = database.transaction(() => {
          // The attempt alone doesn't decide: title or content must match as well. With attempt
          // 1-2 again, a new title over the same content replaces the row, but a new title and new
          // content make another.
          const unheard = findUnheard<{ id: number; cover: string }>(
            database,
            'articles',
            fields,
            '(title = ? OR content = ?)',
            String(texts['title']),
            String(texts['content']),
          );
          if (unheard) changeRow(database, 'articles', unheard.id, row);
          return { newId: unheard?.id ?? insertRow(database, 'articles', row), unheard };
        });
        if (unheard) await pictures.remove('articles', unheard.cover);
        return { newId, newCover };
      });
    });

    app.put('/api/articles', { onRequest: admin, ...takesFiles }, async ({ body }) => {
      const fields = new Fields(body);
      const id = fields.integer('id');
      const texts = readColumns(fields, COLUMNS);
      const [picture] = fields.files('cover');
      // Called only for its error: an unknown id is turned down before a picture is saved for it.
      coverOf(id);
      return pictures.saving(async (save) => {
        const newCover = picture && (await save('articles', picture, COVER));
        const cover = database.transaction(() => {
          // Read again, because saving the picture took time in which another request may have
          // replaced the cover or deleted the article.
          const present = coverOf(id);
          changeRow(database, 'articles', id, { ...texts, cover: newCover ?? present });
          return present;
        });
        if (newCover) await pictures.remove('articles', cover);
        return { newCover: newCover ?? cover };
      });
    });

    app.delete('/api/articles/:id', { onRequest: admin }, async ({ params }) => {
      const id = new Fields(params).integer('id');
      // Must come before the deletion, after which nothing tells the cover's name.
      const cover = coverOf(id);
      database.transaction(() => database.run('DELETE FROM articles WHERE id = ?', id));
      await pictures.remove('articles', cover);
      return {};
    });
  },
};

export default articles;
