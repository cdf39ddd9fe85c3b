import { staff } from '../../frame/caller.ts';
import type { Resource } from '../../frame/resource.ts';

/** There are no jams yet, so nobody can report or ban one. */
const jamModeration: Resource = {
  routes(app) {
    app.get('/api/jams-reports', { onRequest: staff }, () => ({ reports: [], totalItems: 0 }));
    app.get('/api/jams/revalidation', { onRequest: staff }, () => ({ jams: [] }));
  },
};

export default jamModeration;
