/*
 * Answers with the imported GENRES, without asking for a sign-in.
 */
import type { Resource } from '../frame/resource.ts';
import { GENRES } from '../games/genres.ts';

const genres: Resource = {
  routes(app) {
    app.get('/api/genres', () => ({ genres: GENRES }));
  },
};

export default genres;
