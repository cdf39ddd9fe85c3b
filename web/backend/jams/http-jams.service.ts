/*
 * Carries out the JamsService port over HTTP: every member takes the operation's input apart and
 * describes one request, with the jam's id in the address where there is one. Lists such as votes,
 * results and selected games are turned into JSON text before they go into a body. The failure
 * rules name the errors that callers can tell apart, with only401 closing the list for the smaller
 * operations. create and update send forms, since they can carry files, and end with serverMessage
 * instead.
 */
import { Service } from '@angular/core';
import { noMapping, on, only401, pass, serverMessage } from '@backend/rest/failure-rules';
import { clearable, stylesText } from '@backend/rest/fields';
import { OwnRemovalError } from '@backend/rest/own-removal-error';
import { restPort } from '@backend/rest/rest-port';
import {
  GameAlreadyVotedError,
  IncorrectPasswordError,
  InvalidCssError,
  InvalidInvitationCodeError,
  JamGameAlreadySubmittedError,
} from '@kernel/errors/domain-errors';
import type { JamField } from '@kernel/jams/jam-fields';
import { JamsService } from '@kernel/ports/jams.service';
import type { Jam } from '@kernel/records/jam';

@Service()
export class HttpJamsService extends restPort(JamsService, (rest) => ({
  deleteJam: ({ jamId, password }) =>
    rest.delete(`jams/delete-jam/${jamId}`, {
      query: { password },
      failures: [on(400, IncorrectPasswordError), only401],
    }),

  unban: (jamId) => rest.put(`jams/${jamId}/unban`, { failures: [only401] }),

  sendRevalidation: (jamId) => rest.put(`jams/${jamId}/send-revalidation`, { failures: [only401] }),

  updateResults: ({ jamId, newResults }) =>
    rest.put(`jams/${jamId}/update-results`, {
      body: { newResults: JSON.stringify(newResults) },
      failures: [on(400, InvalidCssError), only401],
    }),

  // vote and categories travel as JSON text, so [4.5, 3, 5] becomes "[4.5,3,5]". The && passes a
  // missing value through untouched, and an undefined field then drops out of the body. An empty
  // array is truthy, so it is still sent, as "[]".
  voteGame: ({ jamId, gameId, isPendingGame, vote, categories }) =>
    rest.post(`jams/${jamId}/vote-game`, {
      body: {
        gameId,
        isPendingGame,
        vote: vote && JSON.stringify(vote),
        categories: categories && JSON.stringify(categories),
      },
      failures: [on(400, GameAlreadyVotedError), only401],
    }),

  addGamesToSelection: ({ jamId, games }) =>
    rest.post(`jams/${jamId}/add-game-selection`, {
      body: { games: JSON.stringify(games) },
      failures: [only401],
    }),

  // A DELETE here carries its details in the query, while addGamesToSelection posts a list in the
  // body; this one takes a single game.
  removeGameFromSelection: ({ jamId, gameId, isPendingGame }) =>
    rest.delete(`jams/${jamId}/remove-game-selection`, {
      query: { gameId, isPendingGame },
      failures: [only401],
    }),

  // 403 gets its own error because it stands for hosts who try to remove themselves.
  removeHost: ({ jamId, hostId }) =>
    rest.delete(`jams/${jamId}/remove-host`, {
      query: { hostId },
      failures: [on(403, OwnRemovalError), only401],
    }),

  // The fields are written out by hand, which fixes the order they are sent in whatever order the
  // caller used. satisfies stops compilation if a JamField is missing or an unknown name is added.
  // The dates and editionOf go through clearable so that null can be sent as a value: a null
  // startDate leaves as the text "null", while an absent one stays out of the form. pass(400) must
  // precede serverMessage, so that a 400 reaches the caller as the HTTP error itself.
  update: ({ jamId, props }) =>
    rest.put(`jams/${jamId}/update`, {
      form: {
        primaryColor: props.primaryColor,
        secondaryColor: props.secondaryColor,
        icon: props.icon,
        votingType: props.votingType,
        votingScope: props.votingScope,
        hiddenVotes: props.hiddenVotes,
        isPrivate: props.isPrivate,
        maxWinners: props.maxWinners,
        timeZone: props.timeZone,
        name: props.name,
        description: props.description,
        text: props.text,
        automaticFinish: props.automaticFinish,
        banner: props.banner,
        url: props.url,
        startDate: clearable(props.startDate),
        endDate: clearable(props.endDate),
        votingCategories: props.votingCategories,
        editionOf: clearable(props.editionOf),
        customFields: props.customFields,
        votingStart: clearable(props.votingStart),
        votingEnd: clearable(props.votingEnd),
        tags: props.tags,
        newHosts: props.newHosts,
        winnerTrophyImage: props.winnerTrophyImage,
      } satisfies Record<JamField | 'newHosts', unknown>,
      failures: [pass(400), serverMessage],
    }),

  // usersId is sent as JSON text when given, [3, 4] as "[3,4]", and stays out of the body when
  // undefined.
  sendEmail: ({ jamId, query, body, title, usersId }) =>
    rest.post(`jams/${jamId}/send-jam-email`, {
      body: { query, body, title, usersId: usersId && JSON.stringify(usersId) },
      failures: [only401],
    }),

  // All of the submission except jamId becomes the body, and nested lists in it stay lists instead
  // of being turned into text.
  submitExistentGame: ({ jamId, ...submission }) =>
    rest.put(`jams/${jamId}/submit-game`, {
      body: submission,
      failures: [on(400, JamGameAlreadySubmittedError), only401],
    }),

  leave: ({ jamId }) => rest.delete(`jams/${jamId}/leave-jam`, { failures: [only401] }),

  manualFinish: ({ jamId }) => rest.put(`jams/${jamId}/finish-jam-manual`, { failures: [only401] }),

  // The port says userId and the server participantId. acceptParticipant makes the same change,
  // but in a body instead of the query.
  removeParticipant: ({ jamId, userId }) =>
    rest.delete(`jams/${jamId}/remove-participant`, {
      query: { participantId: userId },
      failures: [only401],
    }),

  removeSubmission: ({ jamId, gameId, isPendingGame }) =>
    rest.delete(`jams/${jamId}/remove-submission`, {
      query: { gameId, isPendingGame },
      failures: [only401],
    }),

  acceptParticipant: ({ jamId, userId }) =>
    rest.put(`jams/${jamId}/accept-participant`, {
      body: { participantId: userId },
      failures: [only401],
    }),

  join: ({ jamId, invitationCode }) =>
    rest.post(`jams/${jamId}/join`, {
      body: { invitationCode },
      failures: [on(403, InvalidInvitationCodeError), only401],
    }),

  // The fields left after jamId are the style sections. stylesText encodes twice: each section
  // becomes JSON text, and so does the object that holds them, so { color: 'red' } under titles
  // arrives as text within text.
  updateCss: ({ jamId, ...sections }) =>
    rest.put(`jams/${jamId}/update-styles`, {
      body: { styles: stylesText(sections) },
      failures: [on(400, InvalidCssError), only401],
    }),

  // limit comes after the spread, so a missing or 0 limit becomes 9. Unlike the games list, this
  // one keeps false: page 1 with hasVotings false asks for page=1&hasVotings=false&limit=9.
  getByFilters: (page, filters) =>
    rest.get('jams', {
      query: { page, ...filters, limit: filters.limit || 9 },
      reply: ({ totalItems, jams }: { totalItems: number; jams: Jam[] }) => ({
        total: totalItems,
        jams,
      }),
      failures: [noMapping],
    }),

  // Listed by hand like update, with the same compile-time guard, but with hosts in place of
  // newHosts and with invitationCode and attempt added. No field needs clearable, because a new
  // jam has no stored value to clear.
  create: (jam) =>
    rest.post('jams', {
      form: {
        name: jam.name,
        text: jam.text,
        description: jam.description,
        url: jam.url,
        primaryColor: jam.primaryColor,
        secondaryColor: jam.secondaryColor,
        icon: jam.icon,
        banner: jam.banner,
        votingType: jam.votingType,
        votingScope: jam.votingScope,
        hiddenVotes: jam.hiddenVotes,
        isPrivate: jam.isPrivate,
        maxWinners: jam.maxWinners,
        automaticFinish: jam.automaticFinish,
        timeZone: jam.timeZone,
        startDate: jam.startDate,
        endDate: jam.endDate,
        votingCategories: jam.votingCategories,
        editionOf: jam.editionOf,
        invitationCode: jam.invitationCode,
        customFields: jam.customFields,
        votingStart: jam.votingStart,
        votingEnd: jam.votingEnd,
        tags: jam.tags,
        hosts: jam.hosts,
        winnerTrophyImage: jam.winnerTrophyImage,
        attempt: jam.attempt,
      } satisfies Record<JamField | 'hosts' | 'invitationCode' | 'attempt', unknown>,
      // The id can arrive as a number or as text; Number makes 42 of both 42 and '42'.
      reply: ({ lastId }: { lastId: number | string }) => ({ jamId: Number(lastId) }),
      failures: [serverMessage],
    }),
})) {}
