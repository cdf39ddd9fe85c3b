import { HttpErrorResponse } from '@angular/common/http';
import { DomainError } from '@kernel/domain/domain-error';
import { UnknownError } from '@kernel/errors/domain-errors';

const FIRST_REFUSAL = 400;
const FIRST_SERVER_ERROR = 500;

/**
 * Why something failed, in words for the user. Nothing when only the line, a proxy or the inside
 * of a program knows: addresses, statuses and names of classes help nobody.
 */
export function failureReason(failure: unknown): string | undefined {
  const cause = causeOf(failure);
  if (cause instanceof HttpErrorResponse) {
    if (cause.status < FIRST_REFUSAL || cause.status >= FIRST_SERVER_ERROR) return undefined;
    // Errors that name the failure themselves have the better text.
    if (cause === failure || failure instanceof UnknownError) return messageOf(cause.error);
  } else if (!isOwnFailure(cause)) return undefined;
  return messageOf(failure);
}

/** For failures without a reason. */
export const TROUBLE = $localize`:@@kernel.failure.text:Check your connection and try again in a moment.`;

/** What really happened, behind the error that names it. */
export const causeOf = (failure: unknown): unknown =>
  (failure instanceof Error && failure.cause) || failure;

/** What the request was about is gone, perhaps because somebody else was faster. */
export function isGone(failure: unknown): boolean {
  const cause = causeOf(failure);
  return cause instanceof HttpErrorResponse && cause.status === 404;
}

/** Raised on purpose; what a program stumbles over has other names, such as "TypeError". */
function isOwnFailure(failure: unknown): boolean {
  return failure instanceof DomainError || (failure instanceof Error && failure.name === 'Error');
}

function messageOf(source: unknown): string | undefined {
  const message = (source as { readonly message?: unknown } | null)?.message;
  return typeof message === 'string' && message ? message : undefined;
}
