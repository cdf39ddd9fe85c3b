import type { Resource } from '../frame/resource.ts';

/** Covers and avatars also have addresses on the site's own origin. */
const images: Resource = {
  routes(app, { settings }) {
    for (const folder of ['games', 'users']) {
      app.get<{ Params: { name: string } }>(`/images/${folder}/:name`, ({ params }, reply) =>
        reply.redirect(`${settings.bucket}/${folder}/${encodeURIComponent(params.name)}`),
      );
    }
  },
};

export default images;
