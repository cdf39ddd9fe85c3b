/*
 * Defines the failures that callers tell apart by class. Nearly all get a fixed message through a
 * small class factory, with or without the "Domain Exception: " prefix; one takes its message from
 * whoever raises it. They all descend from DomainError, so a single instanceof check recognises
 * the whole family.
 */
import { DomainError } from '@kernel/domain/domain-error';

/** Base of an error that always says the same. */
function saying(message: string) {
  // Each call makes a new class, so even two errors with the same text would not be instances of
  // each other. The constructor takes no message, so whoever raises the error can't vary it.
  return class extends DomainError {
    constructor() {
      super(message);
    }
  };
}

/**
 * Adds the prefix that `guard` gives its own errors, too: 'Game not found' becomes 'Domain
 * Exception: Game not found'.
 */
const exception = (text: string) => saying(`Domain Exception: ${text}`);

// Pages choose their own texts by class; an error that a page doesn't know shows its message.
export class UnknownError extends exception('Something unknown has happen') {}
export class UnauthorizedError extends exception('Unauthorized') {}
/**
 * Made with `saying`, so the message is exactly this text, without the prefix.
 */
export class InvalidInvitationCodeError extends saying('Invalid invitation code') {}
export class EmailAlreadyExistsError extends exception('Email already exists') {}
export class InvalidEmailError extends exception('Email is not valid') {}
export class IncorrectPasswordError extends exception('Current password is not correct') {}
export class BannedProfileUpdateError extends exception(
  "Banned users can't update their profiles",
) {}
/** Carries the server's own words. */
export class InvalidUserDataError extends DomainError {}
export class UserNotFoundError extends exception('User not found') {}
export class InvalidCssError extends exception('Invalid CSS') {}
export class BannedReporterError extends exception('Banned users are not able to create reports') {}
/**
 * Each kind of thing that can be reported has its own class, so that a page can word the refusal
 * for it.
 */
export class UserAlreadyReportedError extends exception('You already reported this user') {}
export class CommentAlreadyReportedError extends exception('You already reported this comment') {}
export class GameAlreadyReportedError extends exception('You already reported this game') {}
export class JamAlreadyReportedError extends exception('You already reported this jam') {}
export class GameNotFoundError extends exception('Game not found') {}
/**
 * Unlike its neighbour for games, it has no prefix. The spec pins both messages, so switching the
 * factory breaks it.
 */
export class JamNotFoundError extends saying('Jam not found') {}
export class EventNotFoundError extends saying('Event not found') {}
export class InvalidEventKeyError extends saying('Invalid event key') {}
export class GameAlreadyInEventError extends saying('This game is already on this event!') {}
export class JamGameAlreadySubmittedError extends saying(
  'You already submitted a game for this jam',
) {}
export class InvalidGameCoverError extends exception('Game cover not valid') {}
export class GameAlreadyVotedError extends exception('You already voted this game') {}
export class BannedCommenterError extends exception(
  'Banned users are not able to create comments',
) {}
/**
 * The 3000 is just part of the text; nothing here measures a comment, so a changed limit has to be
 * reworded by hand.
 */
export class CommentTooLongError extends exception('Comment must be under 3000 chars') {}
/**
 * The 30 seconds, too, are only told here, not enforced.
 */
export class CommentRateLimitError extends exception(
  'You have to wait 30 seconds between comments',
) {}
export class InvalidImageError extends exception('One image you uploaded is not valid') {}
export class InvalidVideoUrlError extends exception('The video URL you specified is not valid') {}
export class MissingGameFileError extends exception(
  'You must upload at least one game file, windows, mac or linux',
) {}
export class InvalidGameFileError extends exception('Invalid game file, it must be a Zip file') {}
export class InvalidGameVersionError extends exception('Invalid game version') {}
export class InvalidReasonError extends exception('Invalid reason') {}
export class MaxImagesReachedError extends exception('Max limit of images reached') {}
export class InvalidParameterError extends exception('Invalid parameter') {}
export class ExecutableNotFoundError extends exception(
  'The executable filename provide does not exist',
) {}
export class IndexHtmlNotFoundError extends exception(
  'The index.html file was not found in the .zip root',
) {}
export class LastGameVersionError extends saying(
  'You cannot delete all game versions, at least one must prevail',
) {}
export class InvalidTwoFactorCodeError extends saying('Invalid 2FA code') {}
