import type { Resource } from '../frame/resource.ts';

/** Pictures that take the place of the home page's own banner, one at a time. */
const homeBanners: Resource = {
  schema: [
    `CREATE TABLE homeBanners (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      banner TEXT NOT NULL,
      link TEXT,
      isActive INTEGER NOT NULL DEFAULT 0
    ) STRICT;`,
  ],

  routes(app, { database }) {
    app.get(
      '/api/home-banners/active',
      () =>
        database.get<object>(
          'SELECT banner, link FROM homeBanners WHERE isActive ORDER BY id DESC LIMIT 1',
        ) ?? { banner: null, link: null },
    );
  },
};

export default homeBanners;
