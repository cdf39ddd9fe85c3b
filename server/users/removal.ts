import { forgetComments } from '../comments/comment-threads.ts';
import type { Database } from '../data/database.ts';
import { forbidden } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { removeGameFiles, removePendingGameFiles } from '../games/files.ts';
import type { Game } from '../games/game.ts';
import type { PendingGame } from '../games/pending-game.ts';
import type { Jam } from '../jams/jam.ts';
import { removeHost } from '../jams/people.ts';
import { removeJamPictures } from '../jams/pictures.ts';
import type { Account } from '../accounts/account.ts';

/**
 * Refuses to let the last administrator go; a banned one can't take back the ban. Part of the
 * transaction around it.
 */
export function keepAnAdministrator(database: Database, leavingId: number): void {
  const isLast = database.get(
    `SELECT 1 FROM users WHERE id = ?1 AND role = 'ADMIN'
       AND NOT EXISTS (SELECT 1 FROM users WHERE role = 'ADMIN' AND id <> ?1
         AND coalesce(bannedUntil, '') < ?2)`,
    leavingId,
    new Date().toISOString(),
  );
  if (isLast) {
    throw forbidden({
      en: 'The platform needs at least one administrator who is not banned',
      es: 'La plataforma necesita al menos un administrador que no esté baneado',
    });
  }
}

/**
 * Others have put their work into the jams: one with more hosts goes on with one of them, rather not
 * with a banned one, and one that has only participants goes on with an administrator.
 */
function handOverJams(database: Database, userId: number): void {
  const jams = database.all<{ id: number; heirId: number | null }>(
    `SELECT id, coalesce(
       (SELECT userId FROM jamHosts JOIN users ON users.id = userId WHERE jamId = jams.id
          AND userId <> creatorId ORDER BY coalesce(bannedUntil, ''), userId),
       (SELECT id FROM users WHERE role = 'ADMIN' AND id <> creatorId AND EXISTS
          (SELECT 1 FROM jamParticipants WHERE jamId = jams.id AND isAccepted AND userId <> creatorId)
        ORDER BY coalesce(bannedUntil, ''), id)
     ) AS heirId
     FROM jams WHERE creatorId = ?`,
    userId,
  );
  for (const { id, heirId } of jams) {
    if (heirId === null) continue;
    database.run('UPDATE jams SET creatorId = ? WHERE id = ?', heirId, id);
    removeHost(database, id, heirId);
  }
}

/** Deletes an account with all that belongs to it, files included, and ends its sessions. */
export async function removeAccount(services: Services, account: Account): Promise<void> {
  const { database, pictures, sockets } = services;
  const { id, avatar, banner } = account;
  const own = database.transaction(() => {
    keepAnAdministrator(database, id);
    handOverJams(database, id);
    const belongings = {
      games: database.all<Game>('SELECT * FROM games WHERE developerId = ?', id),
      pendingGames: database.all<PendingGame>(
        'SELECT * FROM pendingGames WHERE developerId = ?',
        id,
      ),
      jams: database.all<Jam>('SELECT * FROM jams WHERE creatorId = ?', id),
    };
    // Others were told of answers on this profile.
    database.run("DELETE FROM notifications WHERE details ->> '$.profileId' = ?", id);
    // Answers go with the comment that they stand below.
    for (const table of ['gameComments', 'profileComments'] as const) {
      const answers = `parentId IN (SELECT id FROM ${table} WHERE userId = ?)`;
      forgetComments(database, table, answers, id);
    }
    database.run('DELETE FROM users WHERE id = ?', id);
    return belongings;
  });
  sockets.disconnect(id);
  for (const game of own.games) await removeGameFiles(services, game);
  for (const game of own.pendingGames) await removePendingGameFiles(services, game);
  for (const jam of own.jams) await removeJamPictures(pictures, jam);
  for (const picture of [avatar, banner]) await pictures.remove('users', picture);
}
