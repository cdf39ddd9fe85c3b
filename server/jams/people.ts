import { findAccount, type Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { badRequest } from '../frame/errors.ts';
import type { Jam } from './jam.ts';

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

export const peopleOf = (database: Database, { id }: Jam, group: keyof typeof GROUPS) =>
  database.all<Account>(`SELECT * FROM users WHERE ${GROUPS[group]} ORDER BY nick`, id);
