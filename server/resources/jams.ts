import { signedIn } from '../frame/caller.ts';
import type { Resource } from '../frame/resource.ts';

/** Game jams. Nobody can hold one yet, so nobody takes part in any. */
const jams: Resource = {
  routes(app) {
    app.get('/api/jams/my-jams', { onRequest: signedIn }, () => ({ jams: [] }));
  },
};

export default jams;
