/*
 * Answers the query for the active home banner with a GET request, hands the reply on unchanged
 * and leaves failures to the `httpPassing` rule.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GetActiveHomeBannerQuery } from '@kernel/queries/games.queries';
import type { HomeBanner } from '@kernel/records/home-banner';

@Service()
export class GetActiveHomeBannerHandler extends restHandler(GetActiveHomeBannerQuery, (rest) =>
  rest.get('home-banners/active', {
    reply: (banner: HomeBanner) => banner,
    failures: [httpPassing],
  }),
) {}
