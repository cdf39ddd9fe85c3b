/*
 * Declares the jam operations as injectable classes. Each extends a base built from the
 * JamsService port, a table of checks keyed by input field, and a function that hands the input to
 * one port method. No class holds state or rules of its own, so the table is where a field's check
 * is chosen and the function is where names or argument shapes are adapted to the port.
 */
import { Service } from '@angular/core';
import {
  boolean,
  css,
  each,
  list,
  number,
  oneOf,
  optional,
  password,
  string,
  text,
  unchecked,
  wholeNumber,
} from '@backend/use-case/checks';
import { eagerUseCase, useCase } from '@backend/use-case/use-case';
import {
  EMAIL_AUDIENCES,
  type JamWinners,
  type JamsFilters,
  JamsService,
} from '@kernel/ports/jams.service';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { JAM_SECTIONS } from '@kernel/styles/page-sections';

/**
 * Both participant operations pass this input to the port as one object, so the keys must stay
 * those the port expects.
 */
const user = { jamId: wholeNumber, userId: wholeNumber };
/**
 * Shared by removal, deselection, voting and submission of a game; a check changed here changes
 * for all four.
 */
const game = { jamId: wholeNumber, gameId: wholeNumber, isPendingGame: boolean };

/**
 * The port takes page and filters as two arguments, so the input is taken apart here.
 */
@Service()
export class GetJamsByFiltersUseCase extends eagerUseCase(
  JamsService,
  { page: wholeNumber, filters: unchecked<JamsFilters>() },
  (jamsService, { page, filters }) => jamsService.getByFilters(page, filters),
) {}

/**
 * The sections lie flat beside jamId, one css check for each name in JAM_SECTIONS, so a section
 * added to that list is accepted here without an edit.
 */
@Service()
export class UpdateJamCssUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber, ...each(JAM_SECTIONS, css) },
  (jamsService, styles) => jamsService.updateCss(styles),
) {}

@Service()
export class JoinJamUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber, invitationCode: optional(text) },
  (jamsService, invitation) => jamsService.join(invitation),
) {}

@Service()
export class LeaveJamUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber },
  (jamsService, jam) => jamsService.leave(jam),
) {}

@Service()
export class RemoveJamUserUseCase extends useCase(JamsService, user, (jamsService, user) =>
  jamsService.removeParticipant(user),
) {}

@Service()
export class AcceptJamUserUseCase extends useCase(JamsService, user, (jamsService, user) =>
  jamsService.acceptParticipant(user),
) {}

@Service()
export class RemoveJamSubmissionUseCase extends useCase(JamsService, game, (jamsService, game) =>
  jamsService.removeSubmission(game),
) {}

/**
 * Fields are checked one by one, so usersId may be left out whatever query holds.
 */
@Service()
export class SendJamEmailUseCase extends useCase(
  JamsService,
  {
    jamId: wholeNumber,
    query: oneOf(EMAIL_AUDIENCES, '{} must be "all", "hosts" or "custom"'),
    usersId: optional(list<number>()),
    body: text,
    title: text,
  },
  (jamsService, email) => jamsService.sendEmail(email),
) {}

@Service()
export class FinishJamUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber },
  (jamsService, jam) => jamsService.manualFinish(jam),
) {}

/**
 * The shape of an entry is only a type argument, which is gone at run time, so the compiler alone
 * holds callers to it.
 */
@Service()
export class AddSubmissionsSelectionUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber, games: list<{ id: number; isPendingGame: boolean }>() },
  (jamsService, selection) => jamsService.addGamesToSelection(selection),
) {}

@Service()
export class RemoveSubmissionSelectionUseCase extends useCase(
  JamsService,
  game,
  (jamsService, game) => jamsService.removeGameFromSelection(game),
) {}

/**
 * A vote names its game with the shared fields; vote and categories may both be undefined.
 */
@Service()
export class VoteJamGameUseCase extends useCase(
  JamsService,
  {
    ...game,
    vote: unchecked<number[] | undefined>(),
    categories: unchecked<readonly string[] | undefined>(),
  },
  (jamsService, vote) => jamsService.voteGame(vote),
) {}

/**
 * The port wants the bare id, not an object.
 */
@Service()
export class SendJamRevalidationUseCase extends useCase(
  JamsService,
  { jamId: number },
  (jamsService, { jamId }) => jamsService.sendRevalidation(jamId),
) {}

/**
 * The entry type is taken from JamWinners, so it follows the port when that type changes.
 */
@Service()
export class UpdateJamResultsUseCase extends useCase(
  JamsService,
  { jamId: wholeNumber, newResults: list<JamWinners[number]>() },
  (jamsService, results) => jamsService.updateResults(results),
) {}

@Service()
export class SubmitExistentGameUseCase extends useCase(
  JamsService,
  {
    ...game,
    lateSubmissionCode: optional(string),
    customJamFields: unchecked<(string | boolean[])[] | undefined>(),
    customFields: unchecked<readonly JamCustomField[] | undefined>(),
  },
  (jamsService, submission) => jamsService.submitExistentGame(submission),
) {}

@Service()
export class RemoveJamHostUseCase extends useCase(
  JamsService,
  { jamId: number, hostId: number },
  (jamsService, host) => jamsService.removeHost(host),
) {}

/**
 * Callers say id where the port says jamId, so the input can't be passed on unchanged.
 */
@Service()
export class DeleteJamUseCase extends useCase(
  JamsService,
  { id: number, password: optional(password) },
  (jamsService, { id, password }) => jamsService.deleteJam({ jamId: id, password }),
) {}

@Service()
export class UnbanJamUseCase extends useCase(
  JamsService,
  { jamId: number },
  (jamsService, { jamId }) => jamsService.unban(jamId),
) {}
