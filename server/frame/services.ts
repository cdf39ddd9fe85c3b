/*
 * Gathers what the routes and chores of resources work with into one argument, so that they
 * needn't build or import any of it themselves. Only types are imported, so loading it runs
 * nothing.
 */
import type { Builds } from '../bucket/builds.ts';
import type { Database } from '../data/database.ts';
import type { Outbox } from '../data/outbox.ts';
import type { Pictures } from '../data/pictures.ts';
import type { Secrets } from '../data/secrets.ts';
import type { Settings } from '../settings.ts';
import type { AddressWords } from './address-words.ts';
import type { Log } from './log.ts';
import type { Sockets } from './sockets.ts';
import type { Tokens } from './tokens.ts';

/** What every resource works with. */
export interface Services {
  readonly settings: Settings;
  readonly database: Database;
  readonly secrets: Secrets;
  readonly pictures: Pictures;
  readonly outbox: Outbox;
  readonly tokens: Tokens;
  readonly sockets: Sockets;
  readonly log: Log;
  /** Folder whose files the bucket serves. */
  readonly storage: string;
  readonly builds: Builds;
  /**
   * Asked before the database when a game wants an address: a reserved word counts as taken even
   * if no row has it.
   */
  readonly addressWords: AddressWords;
}
