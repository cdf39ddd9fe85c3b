/*
 * Typed read requests about jams: their dates, pages, submissions, participants and results, and
 * the codes that let people in. A caller builds a query with its payload and gives it to a
 * QueryBus, which picks the handler by the query's string name. The two paged lists share one
 * payload type, and the winners and their preview share one result shape.
 */
import { defineQuery } from '@kernel/domain/query';
import type {
  Jam,
  JamDatesEntry,
  JamParticipant,
  JamSubmission,
  JamWinners,
  MyJam,
  PersonalDataAboutJam,
  SuitableGame,
} from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';

interface JamListPayload {
  jamId: number;
  page: number;
  limit: number;
  /**
   * Both lists use this type, so the compiler accepts either filter for either query.
   */
  filters: { title?: string | null; name?: string | null };
}

interface JamDetails {
  jam: Jam;
  recentSubmissions: JamSubmission[];
  submissionsSelection: JamSubmission[];
}

export class GetJamsDatesQuery extends defineQuery<void, { jams: JamDatesEntry[] }>(
  'get-jams-dates',
) {}

export class GetMyJamsQuery extends defineQuery<void, MyJam[]>('get-my-jams') {}

export class GetManagedJamsQuery extends defineQuery<void, { jams: Pick<Jam, 'id' | 'name'>[] }>(
  'get-managed-jams',
) {}

/**
 * The payload's `id` takes the place of the generated one, so two queries for the same jam don't
 * have distinct ids.
 */
export class GetJamQuery extends defineQuery<
  { id: { identifiedBy: 'url'; value: string } },
  JamDetails
>('get-jam') {}

export class GetPersonalDataAboutJamQuery extends defineQuery<
  { jamId: number | string },
  PersonalDataAboutJam
>('get-personal-data-about-jam') {}

/**
 * `votes` is absent from a submission while votes are hidden, so read it only after a check.
 */
export class GetJamSubmissionsQuery extends defineQuery<
  JamListPayload,
  { games: JamSubmission[]; totalItems: number }
>('get-jam-submissions') {}

export class GetJamSubmissionsSelectionQuery extends defineQuery<
  { jamId: number },
  { selection: JamSubmission[] }
>('get-jam-submissions-selection') {}

export class GetJamUsersQuery extends defineQuery<
  JamListPayload,
  { users: JamParticipant[]; totalItems: number }
>('get-jam-users') {}

export class SearchJamUsersQuery extends defineQuery<
  { query: string; jamId: number },
  { users: UserSearchResult[] }
>('search-jam-users') {}

/**
 * The outer list holds positions and the inner ones hold ties: `[[a], [b, c]]` means that a is
 * first and b and c share second place.
 */
export class GetJamWinnersQuery extends defineQuery<{ jamId: number }, { winners: JamWinners }>(
  'get-jam-winners',
) {}

export class GetJamResultsPreviewQuery extends defineQuery<
  { jamId: number },
  { resultsPreview: JamWinners }
>('get-jam-results-preview') {}

export class GetSuitableGamesForJamQuery extends defineQuery<{ jamId: number }, SuitableGame[]>(
  'get-suitable-games-for-jam',
) {}

export class CheckIfJamUrlExistsQuery extends defineQuery<
  { url: string; jamId?: number; attempt?: string },
  { doesExist: boolean }
>('check-if-jam-url-exists') {}

/**
 * `jamId` may be left out here, unlike in the late submission query below, which requires it.
 */
export class GenerateJamInvitationQuery extends defineQuery<
  { jamId?: number },
  { invitation: string }
>('generate-jam-invitation') {}

export class GenerateJamLateSubmissionCodeQuery extends defineQuery<
  { jamId: number },
  { code: string }
>('generate-jam-late-submission-code') {}
