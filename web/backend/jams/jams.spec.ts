/*
 * Runs the jam use cases and query handlers through the HTTP service and compares what they send,
 * return and throw. testOperations takes a table whose rows give a call, the expected request,
 * sometimes a reply with its result, and the expected failures; testRefusals takes pairs of a
 * message and a call that must be refused with it. The calls are wrapped in functions because
 * inject works only inside an injection context. The fixtures at the top are shared by many rows,
 * so a change to one of them alters the expected addresses and bodies further down.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  noMapping,
  only401,
  serverMessage,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import * as errors from '@kernel/errors/domain-errors';
import { JamsService } from '@kernel/ports/jams.service';
import * as queries from '@kernel/queries/jams.queries';
import { JAM_SECTIONS, type JamSection } from '@kernel/styles/page-sections';
import { HttpJamsService } from './http-jams.service';
import * as handlers from './jams.handlers';
import * as useCases from './jams.use-cases';
import { CreateJamUseCase, UpdateJamUseCase } from './save-jam.use-cases';

/**
 * useExisting makes the port an alias of the HTTP service instead of creating a second instance,
 * so the use cases run against the class whose requests are compared.
 */
const providers = [{ provide: JamsService, useExisting: HttpJamsService }];

/**
 * The expected addresses hold this number as a literal 9, so both have to change together.
 */
const jamId = 9;
/**
 * isPendingGame is false, so the rows that use this also show that false is sent and not dropped
 * as empty.
 */
const submission = { jamId, gameId: 7, isPendingGame: false };
/**
 * The File constants serve both as input and as expected form values, so a row expects the very
 * object it passed in.
 */
const icon = new File(['icon'], 'icon.png', { type: 'image/png' });
const banner = new File(['banner'], 'banner.png', { type: 'image/png' });
const trophy = new File(['trophy'], 'trophy.png', { type: 'image/png' });
/**
 * The fields that every create row sends, in the order in which the service lists them in its
 * form. as const keeps 'none' and 'all' as literal types; as plain strings they would not fit a
 * type that allows only certain words.
 */
const newJam = {
  name: 'Kite jam',
  text: '<p>Fly</p>',
  description: 'Fly',
  url: 'kite-jam',
  primaryColor: '#000',
  secondaryColor: '#fff',
  icon,
  banner,
  votingType: 'none',
  votingScope: 'all',
  hiddenVotes: false,
  isPrivate: false,
  maxWinners: 3,
  automaticFinish: true,
  timeZone: 'Europe/Madrid',
} as const;
/**
 * A form carries just text and files, so the expected entries turn false into 'false' and 3 into
 * '3', while a File stays the object it is.
 */
const sentAlways = Object.entries(newJam).map(
  ([name, value]) => [name, value instanceof File ? value : String(value)] as const,
);
/**
 * One empty object per section, for rows that have to fill in all sections. Object.fromEntries
 * loses the exact key names, hence the cast.
 */
const styles = Object.fromEntries(JAM_SECTIONS.map((section) => [section, {}])) as Record<
  JamSection,
  object
>;

describe('jams', () => {
  testOperations(providers, [
    {
      // Covers the bare minimum of a jam, and an id that arrives as the text '42' but has to come
      // out as a number.
      call: () => inject(CreateJamUseCase).execute(newJam),
      sends: 'POST jams',
      body: sentAlways,
      reply: { lastId: '42' },
      gives: { jamId: 42 },
      fails: serverMessage,
    },
    {
      // Covers the optional fields. The empty endDate is missing from the expected body, yet the
      // empty tags list is there as '[]': an empty text is left out and an empty list is sent.
      // Lists and objects turn into JSON text, and editionOf 8 into '8'.
      call: () =>
        inject(CreateJamUseCase).execute({
          ...newJam,
          startDate: '2027-03-01T18:00:00.000Z',
          endDate: '',
          votingCategories: ['Fun', 'Art'],
          editionOf: 8,
          invitationCode: 'abc',
          customFields: [{ name: 'Team', type: 'input', options: [] }],
          votingEnd: '2027-03-09T18:00:00.000Z',
          tags: [],
          hosts: [7, 9],
          winnerTrophyImage: trophy,
        }),
      sends: 'POST jams',
      body: [
        ...sentAlways,
        ['startDate', '2027-03-01T18:00:00.000Z'],
        ['votingCategories', '["Fun","Art"]'],
        ['editionOf', '8'],
        ['invitationCode', 'abc'],
        ['customFields', '[{"name":"Team","type":"input","options":[]}]'],
        ['votingEnd', '2027-03-09T18:00:00.000Z'],
        ['tags', '[]'],
        ['hosts', '[7,9]'],
        ['winnerTrophyImage', trophy],
      ],
      reply: { lastId: 42 },
      gives: { jamId: 42 },
      fails: serverMessage,
    },
    {
      // Shows which values count as a change. The empty name, the empty endDate and a maxWinners
      // of 0 are not expected in the body, but hiddenVotes false is, and a null startDate goes out
      // as 'null'. The entries follow the service's form, not this input, so icon and hiddenVotes
      // come before url. The 400 entry stands after the spread in order to override what
      // serverMessage expects for that status.
      call: () =>
        inject(UpdateJamUseCase).execute({
          jamId,
          props: {
            name: '',
            url: 'kites',
            icon,
            hiddenVotes: false,
            maxWinners: 0,
            startDate: null,
            endDate: '',
            votingStart: '2027-03-05T18:00:00.000Z',
            newHosts: [7, 9],
          },
        }),
      sends: 'PUT jams/9/update',
      body: [
        ['icon', icon],
        ['hiddenVotes', 'false'],
        ['url', 'kites'],
        ['startDate', 'null'],
        ['votingStart', '2027-03-05T18:00:00.000Z'],
        ['newHosts', '[7,9]'],
      ],
      fails: { ...serverMessage, 400: HttpErrorResponse },
    },
    {
      // titles comes after the spread and so replaces the empty object there, while keeping its
      // place in the section order. The expected text is encoded twice: the sections are JSON text
      // inside a JSON object.
      call: () =>
        inject(useCases.UpdateJamCssUseCase).execute({
          jamId,
          ...styles,
          titles: { color: 'red' },
        }),
      sends: 'PUT jams/9/update-styles',
      body: {
        styles: JSON.stringify({
          background: '{}',
          contentBackground: '{}',
          selectionContainer: '{}',
          buttons: '{}',
          titles: '{"color":"red"}',
        }),
      },
      fails: { ...only401, 400: errors.InvalidCssError },
    },
    {
      // An empty invitation code passes the checks; the row lists no body for it.
      call: () => inject(useCases.JoinJamUseCase).execute({ jamId, invitationCode: '' }),
      sends: 'POST jams/9/join',
      fails: { ...only401, 403: errors.InvalidInvitationCodeError },
    },
    {
      call: () => inject(useCases.LeaveJamUseCase).execute({ jamId }),
      sends: 'DELETE jams/9/leave-jam',
      fails: only401,
    },
    {
      // userId goes in and participantId comes out; the row below expects the same renaming in the
      // query of a DELETE.
      call: () => inject(useCases.AcceptJamUserUseCase).execute({ jamId, userId: 3 }),
      sends: 'PUT jams/9/accept-participant',
      body: { participantId: 3 },
      fails: only401,
    },
    {
      call: () => inject(useCases.RemoveJamUserUseCase).execute({ jamId, userId: 3 }),
      sends: 'DELETE jams/9/remove-participant?participantId=3',
      fails: only401,
    },
    {
      // The 403 is expected by its message and not by a class, unlike the domain errors in the
      // other rows.
      call: () => inject(useCases.RemoveJamHostUseCase).execute({ jamId, hostId: 3 }),
      sends: 'DELETE jams/9/remove-host?hostId=3',
      fails: { ...only401, 403: "You can't remove yourself!" },
    },
    {
      // jamId moves to the address and must not show up in the body. customJamFields stays a
      // nested array, where votes would become JSON text.
      call: () =>
        inject(useCases.SubmitExistentGameUseCase).execute({
          ...submission,
          customJamFields: ['Ada', [true, false]],
        }),
      sends: 'PUT jams/9/submit-game',
      body: { gameId: 7, isPendingGame: false, customJamFields: ['Ada', [true, false]] },
      fails: { ...only401, 400: errors.JamGameAlreadySubmittedError },
    },
    {
      call: () => inject(useCases.RemoveJamSubmissionUseCase).execute(submission),
      sends: 'DELETE jams/9/remove-submission?gameId=7&isPendingGame=false',
      fails: only401,
    },
    {
      // A rating may hold half points, and the list arrives as one text. The next two rows vary
      // this one: first with categories added, then with neither list.
      call: () => inject(useCases.VoteJamGameUseCase).execute({ ...submission, vote: [4.5, 3, 5] }),
      sends: 'POST jams/9/vote-game',
      body: { gameId: 7, isPendingGame: false, vote: '[4.5,3,5]' },
      fails: { ...only401, 400: errors.GameAlreadyVotedError },
    },
    {
      call: () =>
        inject(useCases.VoteJamGameUseCase).execute({
          ...submission,
          vote: [2],
          categories: ['Art'],
        }),
      sends: 'POST jams/9/vote-game',
      body: { gameId: 7, isPendingGame: false, vote: '[2]', categories: '["Art"]' },
      fails: { ...only401, 400: errors.GameAlreadyVotedError },
    },
    {
      // Without vote and categories the body must lack both fields, instead of carrying null or
      // empty text.
      call: () => inject(useCases.VoteJamGameUseCase).execute(submission),
      sends: 'POST jams/9/vote-game',
      body: { gameId: 7, isPendingGame: false },
      fails: { ...only401, 400: errors.GameAlreadyVotedError },
    },
    {
      call: () =>
        inject(useCases.AddSubmissionsSelectionUseCase).execute({
          jamId,
          games: [{ id: 7, isPendingGame: true }],
        }),
      sends: 'POST jams/9/add-game-selection',
      body: { games: '[{"id":7,"isPendingGame":true}]' },
      fails: only401,
    },
    {
      call: () => inject(useCases.RemoveSubmissionSelectionUseCase).execute(submission),
      sends: 'DELETE jams/9/remove-game-selection?gameId=7&isPendingGame=false',
      fails: only401,
    },
    {
      // The ids of the receivers are expected as the text '[3,4]', while the other fields go
      // unchanged.
      call: () =>
        inject(useCases.SendJamEmailUseCase).execute({
          jamId,
          query: 'custom',
          title: 'Hi',
          body: '<p>Soon!</p>',
          usersId: [3, 4],
        }),
      sends: 'POST jams/9/send-jam-email',
      body: { query: 'custom', title: 'Hi', body: '<p>Soon!</p>', usersId: '[3,4]' },
      fails: only401,
    },
    {
      // A list holding one empty list is enough to show that the nesting survives as text.
      call: () => inject(useCases.UpdateJamResultsUseCase).execute({ jamId, newResults: [[]] }),
      sends: 'PUT jams/9/update-results',
      body: { newResults: '[[]]' },
      fails: { ...only401, 400: errors.InvalidCssError },
    },
    {
      call: () => inject(useCases.FinishJamUseCase).execute({ jamId }),
      sends: 'PUT jams/9/finish-jam-manual',
      fails: only401,
    },
    {
      call: () => inject(useCases.SendJamRevalidationUseCase).execute({ jamId }),
      sends: 'PUT jams/9/send-revalidation',
      fails: only401,
    },
    {
      call: () => inject(useCases.UnbanJamUseCase).execute({ jamId }),
      sends: 'PUT jams/9/unban',
      fails: only401,
    },
    {
      // An empty password is accepted and leaves no trace in the address. The refusals at the end
      // show the other side: a password of 7 characters is turned down.
      call: () => inject(useCases.DeleteJamUseCase).execute({ id: jamId, password: '' }),
      sends: 'DELETE jams/delete-jam/9',
      fails: { ...only401, 400: errors.IncorrectPasswordError },
    },
    {
      // The null name disappears from the query while hasVotings false stays, and limit=9 is added
      // because none is given. The empty answer checks that a total of 0 comes through as 0.
      call: () =>
        inject(useCases.GetJamsByFiltersUseCase).execute({
          page: 1,
          filters: { name: null, hasVotings: false },
        }),
      sends: 'GET jams?page=1&hasVotings=false&limit=9',
      reply: { totalItems: 0, jams: [] },
      gives: { total: 0, jams: [] },
      fails: noMapping,
    },
    {
      // Expects the bare list, although the reply wraps it in jams. The next row has the same kind
      // of reply and expects the wrapper to stay.
      call: () => inject(handlers.GetMyJamsHandler).handle(new queries.GetMyJamsQuery()),
      sends: 'GET jams/my-jams',
      reply: { jams: [] },
      gives: [],
      fails: only401,
    },
    {
      call: () => inject(handlers.GetManagedJamsHandler).handle(new queries.GetManagedJamsQuery()),
      sends: 'GET jams/managed-jams',
      reply: { jams: [] },
      gives: { jams: [] },
      fails: only401,
    },
    ...[undefined, jamId].map((id) => ({
      // Makes two rows. Without an id the body has to be an empty object, and with 9 it is { id: 9
      // }; the port's jamId is sent as id.
      call: () =>
        inject(handlers.GenerateJamInvitationHandler).handle(
          new queries.GenerateJamInvitationQuery({ jamId: id }),
        ),
      sends: 'PUT jams/generate-invitation',
      body: id ? { id } : {},
      reply: { invitationCode: 'abc' },
      gives: { invitation: 'abc' },
      fails: only401,
    })),
    {
      // jamId and attempt are not given, so url has to be the only parameter in the address.
      call: () =>
        inject(handlers.CheckIfJamUrlExistsHandler).handle(
          new queries.CheckIfJamUrlExistsQuery({ url: 'kite-jam' }),
        ),
      sends: 'GET jams/url-exists?url=kite-jam',
      reply: { alreadyExists: true },
      gives: { doesExist: true },
      fails: noMapping,
    },
    ...[null, { titles: '{"color":"red"}' }].map((styles) => ({
      // Two rows: a jam without styles, whose null has to come back as null, and one with styles
      // sent as JSON text. In the second, titles is itself JSON text and must still be text in the
      // result, since the handler parses only the outer layer. The parameter hides the styles
      // constant from the top.
      call: () =>
        inject(handlers.GetJamHandler).handle(
          new queries.GetJamQuery({ id: { identifiedBy: 'url', value: 'kite-jam' } }),
        ),
      sends: 'GET jams/kite-jam',
      reply: {
        jam: { id: jamId, styles: styles && JSON.stringify(styles) },
        recentSubmissions: [],
        submissionsSelection: [],
      },
      gives: { jam: { id: jamId, styles }, recentSubmissions: [], submissionsSelection: [] },
      fails: { ...only401, 404: errors.JamNotFoundError },
    })),
    ...[null, ''].map((title) => ({
      // Two rows that tell null from empty text: a null title is left out, while '' is sent as
      // title= and stands between page and limit.
      call: () =>
        inject(handlers.GetJamSubmissionsHandler).handle(
          new queries.GetJamSubmissionsQuery({ jamId, page: 2, limit: 15, filters: { title } }),
        ),
      sends: `GET jams/9/submissions?page=2${title === '' ? '&title=' : ''}&limit=15`,
      reply: { submissions: [], totalItems: 0 },
      gives: { games: [], totalItems: 0 },
      fails: { ...only401, 404: errors.JamNotFoundError },
    })),
  ]);

  // Returns a function instead of running at once, so the call happens inside the test. The
  // changes are typed as unknown to let wrong values in, and the cast then makes the result
  // acceptable to execute.
  const create = (changes: Partial<Record<keyof typeof newJam | 'editionOf', unknown>>) => () =>
    inject(CreateJamUseCase).execute({ ...newJam, ...changes } as typeof newJam);

  // The rows made with create also pin the order of the checks: five of them hold two wrong fields
  // and expect the message of the one reported first. Icon and max winners are reported before
  // votingType, votingType before a url that isn't kebab case, that url before editionOf, and
  // editionOf before a missing url. Moving a field in the checks of the use case can therefore
  // break a row even though each check still works.
  testRefusals(providers, [
    ['Icon must be a file', create({ icon: 'icon.png', votingType: 'stars' })],
    ['Max winners must be a valid number', create({ maxWinners: 2.5, votingType: 'stars' })],
    ['votingType must be none, single or rating', create({ votingType: 'stars', url: 'My-Jam' })],
    ['Url must be kebab case', create({ url: 'My-Jam', editionOf: 0.5 })],
    ['Edition Of must be a valid number', create({ editionOf: 0.5, url: undefined })],
    ['value must be a string', create({ url: undefined })],
    [
      'Edition Of must be a valid number',
      () => inject(UpdateJamUseCase).execute({ jamId, props: { editionOf: 0.5 } }),
    ],
    [
      'query must be "all", "hosts" or "custom"',
      () =>
        inject(useCases.SendJamEmailUseCase).execute({
          jamId,
          query: 'everyone' as never,
          title: '',
          body: '',
        }),
    ],
    ['jamId must be a number', () => inject(useCases.FinishJamUseCase).execute({ jamId: 9.5 })],
    [
      'password must be 8 characters min',
      () => inject(useCases.DeleteJamUseCase).execute({ id: jamId, password: '1234567' }),
    ],
  ]);
});
