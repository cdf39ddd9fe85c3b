import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';

const PER_PAGE = 10;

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
  ],

  routes(app, { database }) {
    app.get('/api/articles', (request) => {
      const query = new Fields(request.query);
      const page = query.optionalInteger('page', { min: 1 }) ?? 1;
      const title = query.optionalText('value') ?? '';
      const matching = 'FROM articles WHERE instr(lower(title), lower(?))';
      return {
        articles: database.all(
          `SELECT * ${matching} ORDER BY publishDate DESC, id DESC LIMIT ? OFFSET ?`,
          title,
          PER_PAGE,
          (page - 1) * PER_PAGE,
        ),
        ...database.get<object>(`SELECT COUNT(*) AS totalItems ${matching}`, title),
      };
    });
  },
};

export default articles;
