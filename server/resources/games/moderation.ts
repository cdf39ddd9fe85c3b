/*
 * Lets staff ban and unban games, developers ask for another look at a ban, and admins mark games
 * as featured. A ban is three columns of the game's row: since when, why, and whether the
 * developer has asked for a review. Banning and unbanning both reset that request, and the staff's
 * list is made of games that have a ban and a request.
 */
import { findAccount } from '../../accounts/account.ts';
import { banMail } from '../../accounts/mails.ts';
import { changeRow } from '../../data/rows.ts';
import { admin, signedIn, staff } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { editableGame, visibleGame, type Game } from '../../games/game.ts';
import { notify } from '../../notifications/notify.ts';
import { settleReport } from '../../reports/report.ts';

interface Of {
  readonly Params: { readonly game: string };
}

/** Bans, what developers can do about them, and the games that the platform puts forward. */
const gameModeration: Resource = {
  routes(app, services) {
    const { database, outbox, settings } = services;

    // The longest ban comes first. The dates are ISO strings in UTC, whose alphabetical order is
    // their order in time.
    app.get('/api/games/revalidation', { onRequest: staff }, () => ({
      games: database
        .all<Game>(
          `SELECT * FROM games WHERE bannedSince IS NOT NULL AND revalidationSent
           ORDER BY bannedSince`,
        )
        .map(({ id, title, cover, bannedSince, banReason }) => ({
          id,
          title,
          cover,
          banInfo: { since: bannedSince, reason: banReason },
        })),
    }));

    app.put<Of>('/api/games/:game/ban', { onRequest: staff }, ({ params, body, account }) => {
      const game = visibleGame(database, params.game, account);
      // Read before the transaction, so a ban without a reason of 1 to 1000 characters changes
      // nothing.
      const reason = new Fields(body).text('reason', { min: 1, max: 1000 });
      // The settled report, the ban and the notification stand or fall together: if one step
      // throws, none of them is kept.
      database.transaction(() => {
        settleReport(database, 'gamesReports', new Fields(body));
        // Clearing the request matters when a game is banned again: otherwise it would be listed
        // as if its developer had already answered the new reason.
        changeRow(database, 'games', game.id, {
          bannedSince: new Date().toISOString(),
          banReason: reason,
          revalidationSent: false,
        });
        notify(services, game.developerId, { type: 'gameBanned', gameId: game.id, reason });
        // The assertion relies on the game's developer still having an account.
        const developer = findAccount(database, game.developerId)!;
        const page = `${settings.server}/${developer.language}/games/${game.id}`;
        const mail = banMail(developer, game.title, reason, page);
        // The mail can't be taken back, so it waits for the commit. A ban that is rolled back
        // sends none.
        database.afterCommit(() => outbox.send(mail));
      });
      return {};
    });

    app.put<Of>('/api/games/:game/unban', { onRequest: staff }, ({ params, account }) => {
      const game = visibleGame(database, params.game, account);
      database.transaction(() =>
        changeRow(database, 'games', game.id, {
          bannedSince: null,
          banReason: null,
          revalidationSent: false,
        }),
      );
      return {};
    });

    app.put<Of>(
      '/api/games/:game/send-revalidation',
      { onRequest: signedIn },
      ({ params, account }) => {
        const game = editableGame(database, params.game, account);
        // Without this check, a game that isn't banned could carry a request into its next ban.
        if (!game.bannedSince) {
          throw badRequest({ en: 'The game is not banned', es: 'El juego no está baneado' });
        }
        database.transaction(() =>
          changeRow(database, 'games', game.id, { revalidationSent: true }),
        );
        return {};
      },
    );

    // Makes two routes with the same handler; they differ in their path and in the value written
    // to isFeatured.
    for (const [action, isFeatured] of [
      ['feature', true],
      ['remove-feature', false],
    ] as const) {
      app.put<Of>(`/api/games/:game/${action}`, { onRequest: admin }, ({ params, account }) => {
        const game = visibleGame(database, params.game, account);
        database.transaction(() => changeRow(database, 'games', game.id, { isFeatured }));
        return {};
      });
    }
  },
};

export default gameModeration;
