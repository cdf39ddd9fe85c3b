import type { MessagePort } from 'node:worker_threads';

/** Milliseconds that a page may take; the browser draws it then. */
export const DRAWING_TIME = 3000;

/** Each page that is to be drawn has a channel of its own. */
export interface ToDraw {
  readonly path: string;
  readonly server: MessagePort;
}

export interface Answer {
  readonly status: number;
  readonly text: string;
}

export interface Drawn {
  readonly html?: string | undefined;
  /** The page that stands for this one. */
  readonly movedTo?: string | undefined;
}

/** The thread asks the API, and at the end hands over the page. */
export type ToServer =
  | { readonly question: number; readonly path: string }
  | { readonly drawn: Drawn }
  | { readonly failed: string };
