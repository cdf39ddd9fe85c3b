/*
 * Answers the jam queries over HTTP. Every class comes from restHandler, which pairs a query class
 * with a function that gets rest and the query's fields and describes the request. The reply
 * functions unwrap, rename or parse what the server sends, so that callers see the query's result
 * shape. The invitation query is the one that uses PUT; the others read with GET.
 */
import { Service } from '@angular/core';
import { noMapping, on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { JamNotFoundError } from '@kernel/errors/domain-errors';
import {
  CheckIfJamUrlExistsQuery,
  GenerateJamInvitationQuery,
  GetJamQuery,
  GetJamSubmissionsQuery,
  GetManagedJamsQuery,
  GetMyJamsQuery,
} from '@kernel/queries/jams.queries';
import type { Jam, JamSubmission, MyJam } from '@kernel/records/jam';

interface JamReply {
  /** The styles are still JSON text. */
  jam: Omit<Jam, 'styles'> & { styles: string };
  recentSubmissions: JamSubmission[];
  submissionsSelection: JamSubmission[];
}

@Service()
export class GetMyJamsHandler extends restHandler(GetMyJamsQuery, (rest) =>
  rest.get('jams/my-jams', {
    // Gives the bare array, whereas GetManagedJamsHandler leaves its list inside an object, so the
    // two results can't be read the same way.
    reply: ({ jams }: { jams: MyJam[] }) => jams,
    failures: [only401],
  }),
) {}

@Service()
export class GetManagedJamsHandler extends restHandler(GetManagedJamsQuery, (rest) =>
  rest.get('jams/managed-jams', {
    reply: (managed: { jams: Pick<Jam, 'id' | 'name'>[] }) => managed,
    failures: [only401],
  }),
) {}

/**
 * jamId may be undefined; it then drops out of the JSON body, and the server gets an empty object.
 */
@Service()
export class GenerateJamInvitationHandler extends restHandler(
  GenerateJamInvitationQuery,
  (rest, { jamId }) =>
    rest.put('jams/generate-invitation', {
      body: { id: jamId },
      reply: ({ invitationCode }: { invitationCode: string }) => ({ invitation: invitationCode }),
      failures: [only401],
    }),
) {}

@Service()
export class CheckIfJamUrlExistsHandler extends restHandler(
  CheckIfJamUrlExistsQuery,
  (rest, { url, jamId, attempt }) =>
    rest.get('jams/url-exists', {
      query: { url, jamId, attempt },
      reply: ({ alreadyExists }: { alreadyExists: boolean }) => ({ doesExist: alreadyExists }),
      failures: [noMapping],
    }),
) {}

/**
 * Only id.value is sent, so the server isn't told which kind of identifier it is. Encoding keeps a
 * slash or question mark in the value from changing the address.
 */
@Service()
export class GetJamHandler extends restHandler(GetJamQuery, (rest, { id }) =>
  rest.get(`jams/${encodeURIComponent(id.value)}`, {
    // JSON.parse turns null into null, so a jam without styles gets through. Just the outer layer
    // is parsed: the sections inside are still JSON text afterwards.
    reply: ({ jam, recentSubmissions, submissionsSelection }: JamReply) => ({
      jam: { ...jam, styles: JSON.parse(jam.styles) },
      recentSubmissions,
      submissionsSelection,
    }),
    failures: [on(404, JamNotFoundError), only401],
  }),
) {}

/**
 * limit follows the spread filters, so a filter of that name could not replace it.
 */
@Service()
export class GetJamSubmissionsHandler extends restHandler(
  GetJamSubmissionsQuery,
  (rest, { jamId, page, limit, filters }) =>
    rest.get(`jams/${jamId}/submissions`, {
      query: { page, ...filters, limit },
      reply: (found: { submissions: JamSubmission[]; totalItems: number }) => ({
        games: found.submissions,
        totalItems: found.totalItems,
      }),
      failures: [on(404, JamNotFoundError), only401],
    }),
) {}
