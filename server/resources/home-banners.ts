import type { Resource } from '../frame/resource.ts';

/** Pictures that take the place of the home page's own banner; the latest one to come is shown. */
const homeBanners: Resource = {
  schema: [
    `CREATE TABLE homeBanners (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      banner TEXT NOT NULL,
      link TEXT,
      isActive INTEGER NOT NULL DEFAULT 0
    ) STRICT;`,
    // Events have banners too, which come and go with them and lead to their pages.
    `ALTER TABLE homeBanners ADD COLUMN eventId INTEGER REFERENCES events (id) ON DELETE CASCADE;
    ALTER TABLE homeBanners ADD COLUMN shownSince TEXT;
    UPDATE homeBanners SET shownSince = strftime('%Y-%m-%dT%H:%M:%fZ') WHERE isActive;
    ALTER TABLE homeBanners DROP COLUMN isActive;
    CREATE UNIQUE INDEX homeBannerOfEvent ON homeBanners (eventId);`,
  ],

  routes(app, { database, settings }) {
    app.get(
      '/api/home-banners/active',
      () =>
        database.get<object>(
          `SELECT homeBanners.banner, coalesce(? || '/events/' || events.url, link) AS link
           FROM homeBanners LEFT JOIN events ON events.id = eventId
           -- Hosts may forget to finish an event: it would hide those that go on.
           WHERE shownSince IS NOT NULL AND coalesce(endDate NOT BETWEEN shownSince AND ?, TRUE)
           ORDER BY shownSince DESC, homeBanners.id DESC LIMIT 1`,
          settings.server,
          new Date().toISOString(),
        ) ?? { banner: null, link: null },
    );
  },
};

export default homeBanners;
