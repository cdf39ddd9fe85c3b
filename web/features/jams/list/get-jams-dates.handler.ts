/*
 * Answers GetJamsDatesQuery from the REST backend, handing on the reply's jamsDates as jams, the
 * name JamsListStore reads.
 */
import { Service } from '@angular/core';
import { only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GetJamsDatesQuery } from '@kernel/queries/jams.queries';
import type { JamDatesEntry } from '@kernel/records/jam';

@Service()
export class GetJamsDatesHandler extends restHandler(GetJamsDatesQuery, (rest) =>
  rest.get('jams/jams-dates', {
    reply: ({ jamsDates }: { jamsDates: JamDatesEntry[] }) => ({ jams: jamsDates }),
    failures: [only401],
  }),
) {}
