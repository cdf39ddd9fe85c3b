import type { DownloadFailure } from '../../web/kernel/desktop/messages.ts';

/** A broken line is no failure for the player: the download waits until it is back. */
export type FailureKind = DownloadFailure | 'connection';

/** A failure whose kind is known where it happens. */
export class DownloadError extends Error {
  readonly failure: FailureKind;

  constructor(failure: FailureKind, message: string, options?: ErrorOptions) {
    super(message, options);
    this.failure = failure;
  }
}

const KINDS: Readonly<Record<string, DownloadFailure>> = {
  ENOSPC: 'no-space',
  EDQUOT: 'no-space',
  EACCES: 'no-access',
  EROFS: 'no-access',
};

/**
 * A storage that refuses a file doesn't have it. Any other answer comes from a server in trouble, or
 * from something in between, such as the sign-in page of a hotel's network.
 */
export function failureOfStatus(status = 0): FailureKind {
  return status >= 400 && status < 500 && status !== 408 && status !== 429
    ? 'server'
    : 'connection';
}

export function failureOf(error: unknown): FailureKind {
  if (error instanceof DownloadError) return error.failure;
  return KINDS[(error as NodeJS.ErrnoException).code ?? ''] ?? 'unknown';
}
