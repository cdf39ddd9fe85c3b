import { HttpErrorResponse } from '@angular/common/http';
import { UnauthorizedError, UnknownError } from '@kernel/errors/domain-errors';

/**
 * Names the failure that the caller receives in place of the one that happened. Returns nothing
 * when the failure is not its concern: the next rule of the operation decides then.
 */
export type FailureRule = (failure: unknown) => unknown;

/** Domain errors bring their own text and ignore the server's; `Error` itself carries it. */
type ErrorClass = new (serverMessage: string) => Error;

/** What the caller receives: the first rule that knows the failure decides, and in the end `common`. */
export function explain(failure: unknown, rules: readonly FailureRule[]): unknown {
  for (const rule of rules) {
    const explained = rule(failure);
    if (explained) return explained;
  }
  return common(failure);
}

/** Raises the error when the server answers this status, with this phrase in its message if given. */
export function on(status: number, error: ErrorClass, phrase = ''): FailureRule {
  return (failure) =>
    isHttpFailure(failure) &&
    failure.status === status &&
    serverMessageOf(failure).includes(phrase) &&
    raise(error)(failure);
}

/** Hands on the server's answer of this status as it came, for pages that read it themselves. */
export function pass(status: number): FailureRule {
  return (failure) => isHttpFailure(failure) && failure.status === status && failure;
}

/** Local failures (a reply without a field we read, say) become `UnknownError`. */
export const localToUnknown: FailureRule = (failure) => !isHttpFailure(failure) && unknown(failure);

const unchanged: FailureRule = (failure) => failure;
const unauthorized = raise(UnauthorizedError);
const unknown = raise(UnknownError);

// Every operation ends with one of these rules. What becomes of:
//                                      401           other HTTP     local failures
const common = lastRule(unauthorized, unchanged, unknown);
export const only401 = lastRule(unauthorized, unchanged, unchanged);
export const httpPassing = lastRule(unchanged, unchanged, unknown);
export const httpToUnknown = lastRule(unauthorized, unknown, unchanged);
export const serverMessage = lastRule(unauthorized, raise(Error), unchanged);
export const noMapping = unchanged;

function lastRule(on401: FailureRule, onHttp: FailureRule, onLocal: FailureRule): FailureRule {
  return (failure) => {
    if (!isHttpFailure(failure)) return onLocal(failure);
    return failure.status === 401 ? on401(failure) : onHttp(failure);
  };
}

/** What really happened travels along as the cause. */
function raise(error: ErrorClass): FailureRule {
  return (failure) => Object.assign(new error(serverMessageOf(failure)), { cause: failure });
}

function serverMessageOf(failure: unknown): string {
  const message = failure instanceof HttpErrorResponse && failure.error?.message;
  return typeof message === 'string' ? message : '';
}

function isHttpFailure(failure: unknown): failure is HttpErrorResponse {
  return failure instanceof HttpErrorResponse && !isUnreadableReply(failure);
}

/** The HTTP client reports a good answer that is no JSON like a refusal, but it is none. */
export function isUnreadableReply(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && failure.status >= 200 && failure.status < 300;
}
