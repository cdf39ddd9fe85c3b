import { findAccount, type Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { holds, wanted } from '../data/search.ts';
import { badRequest } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { notify } from '../notifications/notify.ts';
import { isTimeUp, type Jam } from './jam.ts';

/** They all get its mails, whether they want to or not. */
const MOST_HOSTS = 20;

/** Makes users hosts of a jam, which its creator is anyway. Part of a transaction. */
export function addHosts(database: Database, jam: Jam, ids: readonly unknown[]): void {
  let added = 0;
  for (const id of ids) {
    if (typeof id !== 'number' || !findAccount(database, id)) {
      throw badRequest('hosts must hold numbers of users');
    }
    if (id === jam.creatorId) continue;
    const host = 'INSERT OR IGNORE INTO jamHosts (jamId, userId) VALUES (?, ?)';
    added += database.run(host, jam.id, id).changes;
  }
  const { length } = database.all('SELECT 1 FROM jamHosts WHERE jamId = ?', jam.id);
  if (added && length > MOST_HOSTS) {
    throw badRequest({
      en: `A jam can have ${MOST_HOSTS} hosts at most, besides its creator`,
      es: `Una jam puede tener como máximo ${MOST_HOSTS} anfitriones, además de quien la creó`,
    });
  }
}

/** Part of a transaction. */
export const removeHost = (database: Database, jamId: number, userId: number) =>
  database.run('DELETE FROM jamHosts WHERE jamId = ? AND userId = ?', jamId, userId);

/**
 * Lets somebody in who has asked for it, and tells them as long as they can take part. Part of a
 * transaction.
 */
export function acceptParticipant(services: Services, jam: Jam, userId: number): void {
  const { changes } = services.database.run(
    'UPDATE jamParticipants SET isAccepted = 1 WHERE jamId = ? AND userId = ? AND NOT isAccepted',
    jam.id,
    userId,
  );
  const news = { jamId: jam.url, jamName: jam.name, jamIcon: jam.icon };
  if (changes && !jam.finished) notify(services, userId, { type: 'jamUserAccepted', ...news });
}

/** A private jam keeps guests waiting, but not its hosts; any other nobody. Part of a transaction. */
export function acceptWaiting(services: Services, jam: Jam): void {
  if (isTimeUp(jam)) return;
  services.database
    .all<{ userId: number }>(
      `SELECT userId FROM jamParticipants WHERE jamId = ?1 AND NOT isAccepted
         AND (NOT ?2 OR userId IN (SELECT userId FROM jamHosts WHERE jamId = ?1))`,
      jam.id,
      jam.isPrivate,
    )
    .forEach(({ userId }) => acceptParticipant(services, jam, userId));
}

/** Takes somebody out of a jam, with the votes and the game. Part of a transaction. */
export function removeParticipant(database: Database, jamId: number, userId: number): void {
  database.run(
    `DELETE FROM jamVotes WHERE userId = ?
       AND submissionId IN (SELECT id FROM jamSubmissions WHERE jamId = ?)`,
    userId,
    jamId,
  );
  for (const table of ['jamSubmissions', 'jamParticipants']) {
    database.run(`DELETE FROM ${table} WHERE jamId = ? AND userId = ?`, jamId, userId);
  }
}

const HOSTS = `SELECT creatorId FROM jams WHERE id = ?1
  UNION SELECT userId FROM jamHosts WHERE jamId = ?1`;

/** Conditions on `users.id`: who is meant by a group of a jam's people. */
const GROUPS = {
  hosts: `users.id IN (${HOSTS})`,
  all: 'users.id IN (SELECT userId FROM jamParticipants WHERE jamId = ?1 AND isAccepted)',
  // Those who still wait for their acceptance can be written to as well.
  everybody: `users.id IN (SELECT userId FROM jamParticipants WHERE jamId = ?1 UNION ${HOSTS})`,
} as const;

/** Those whose names hold the text, if one is given. */
export const peopleOf = (database: Database, { id }: Jam, group: keyof typeof GROUPS, name = '') =>
  database.all<Account>(
    `SELECT * FROM users WHERE ${GROUPS[group]} AND ${holds('nick')} ORDER BY nick`,
    id,
    ...wanted(name),
  );
