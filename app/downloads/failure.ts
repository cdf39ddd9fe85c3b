import type { DownloadFailure } from '../../web/kernel/desktop/messages.ts';

/** A failure whose kind is known where it happens. */
export class DownloadError extends Error {
  readonly failure: DownloadFailure;

  constructor(failure: DownloadFailure, message: string, options?: ErrorOptions) {
    super(message, options);
    this.failure = failure;
  }
}

const KINDS: Readonly<Record<string, DownloadFailure>> = {
  ENOSPC: 'no-space',
  EDQUOT: 'no-space',
  ECONNREFUSED: 'connection',
  ECONNRESET: 'connection',
  EHOSTUNREACH: 'connection',
  ENETUNREACH: 'connection',
  ENOTFOUND: 'connection',
  EAI_AGAIN: 'connection',
  EPIPE: 'connection',
  ETIMEDOUT: 'connection',
};

export function failureOf(error: unknown): DownloadFailure {
  if (error instanceof DownloadError) return error.failure;
  return KINDS[(error as NodeJS.ErrnoException).code ?? ''] ?? 'unknown';
}
