import type { Services } from '../frame/services.ts';
import { notify } from '../notifications/notify.ts';
import { isOver, LISTED, type ListedJam } from './jam.ts';
import { placesOf, withHidden, withResults } from './results.ts';

/** Closes a jam: its results stand, and everybody who took part hears of it. */
export function finishJam(services: Services, jam: ListedJam): void {
  const { database } = services;
  database.transaction(() => {
    const ended = withResults(database, jam);
    const places = placesOf(database, ended);
    // Who is told of a win in place of a banned game keeps it when that one returns.
    const results = JSON.stringify(withHidden(database, ended, places));
    database.run('UPDATE jams SET finished = 1, results = ? WHERE id = ?', results, jam.id);
    const news = { jamId: jam.url, jamName: jam.name, jamIcon: jam.icon };
    const winners = database.all<{ userId: number }>(
      'SELECT userId FROM jamSubmissions WHERE id IN (SELECT value FROM json_each(?))',
      JSON.stringify(places.flat()),
    );
    const participants = database.all<{ userId: number }>(
      'SELECT userId FROM jamParticipants WHERE jamId = ? AND isAccepted',
      jam.id,
    );
    for (const { userId } of participants)
      notify(services, userId, { type: 'jamFinished', ...news });
    for (const { userId } of winners) notify(services, userId, { type: 'jamWinner', ...news });
  });
}

/** Closes those jams that close by themselves and whose time has come. */
export function finishDueJams(services: Services): void {
  const { database } = services;
  database
    .all<ListedJam>(
      `SELECT ${LISTED} FROM jams WHERE automaticFinish AND NOT finished AND bannedSince IS NULL`,
    )
    .filter(isOver)
    .forEach((jam) => finishJam(services, jam));
}
