/*
 * Lets staff list the games that developers have submitted, and approve or reject them. Approval
 * copies the files to the public game's places, then moves the row and what refers to it in one
 * transaction, and clears the pending files last. Rejection deletes the row and mails the
 * developer the reason along with their texts. Both decisions look the game up first, then take
 * their turn under its `pending-games/` key and check it again there, because it may have changed
 * or gone in between.
 */
import { plainText } from '../../../web/kernel/meta/plain-text.ts';
import type { TutorialEpisode } from '../../../web/kernel/records/tutorial.ts';
import { findAccount, type Account } from '../../accounts/account.ts';
import { rejectionMail } from '../../accounts/mails.ts';
import { isDeepStrictEqual } from 'node:util';
import { buildPlace, pendingBuildPlace, PLATFORMS } from '../../bucket/builds.ts';
import { pageOf } from '../../data/page-of.ts';
import { insertRow, reserveNumber, type Row } from '../../data/rows.ts';
import { staff } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { sendList } from '../../frame/long-lists.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';
import { removeGameFiles, removePendingGameFiles } from '../../games/files.ts';
import { GAME_ROW } from '../../games/game.ts';
import {
  arrivedBuilds,
  isInJam,
  visiblePendingGame,
  type PendingGame,
} from '../../games/pending-game.ts';
import { genresOf } from '../../games/summary.ts';
import { notify } from '../../notifications/notify.ts';

interface Of {
  readonly Params: { readonly game: string };
}

type PendingRow = PendingGame & { readonly developerName: string };

/** A game as staff see it in the list; its pictures are not public, their addresses are signed. */
async function toListed({ builds }: Services, game: PendingRow) {
  // A signed address counts for GET requests to this one picture.
  const addressOf = (picture: string) => builds.addresses.sign('GET', `/pending-games/${picture}`);
  const { id, title, shortDescription, description, requirements, uploadDate } = game;
  return {
    id,
    title,
    shortDescription,
    description,
    requirements,
    uploadDate,
    cover: addressOf(game.cover),
    images: (JSON.parse(game.images) as string[]).map(addressOf),
    genres: genresOf(game.genres),
    developer: { id: game.developerId, name: game.developerName },
    ...(await arrivedBuilds(builds, game)),
  };
}

/** The row of `games` that a submitted game becomes, but for its number. */
async function toApproved({ database, builds }: Services, game: PendingGame): Promise<Row> {
  // Keeps the columns that both tables share. The number is left out, since a game gets a new one
  // when it is approved.
  const columns = Object.entries(game).filter(([name]) => name !== 'id' && name in GAME_ROW);
  // The builds that have arrived are spread over the copied columns. `approve` depends on this: it
  // compares the file names here with those of the submitted game to find builds that are still
  // missing.
  return {
    ...Object.fromEntries(columns),
    ...(await arrivedBuilds(builds, game)),
    launchDate: new Date().toISOString(),
    // Others are published by their developers, once their pages are ready. Those of a jam stay in
    // sight of its voters, also when they were handed in after their upload.
    isPublished: Boolean(game.immediatePublish) || isInJam(database, game),
  };
}

/** A text with markup, each of its paragraphs on lines of its own. */
const inLines = (html: string) => plainText(html.replace(/<br>|<\/(p|li|h\d|pre|div)>/g, '\n$&'));

/** What the developer has written for readers, which goes with the game. */
function textsOf({ shortDescription, description, codeAndTutorials }: PendingGame): string {
  // For the markup in these texts, `inLines` puts a line break before closing tags, so
  // "<p>a</p><p>b</p>" does not run together as "ab" once the tags are gone.
  const episodes = JSON.parse(codeAndTutorials) as readonly TutorialEpisode[];
  // Only parts of type `text` hold markup. The content of others is taken as it stands, because
  // stripping tags could damage it.
  const tutorials = episodes.flatMap(({ title, parts }) => [
    title,
    ...parts.flatMap((part) => [
      part.title,
      part.description ?? '',
      part.type === 'text' ? inLines(part.content) : part.content,
    ]),
  ]);
  const texts = [shortDescription, inLines(description), ...tutorials];
  // Blank texts vanish, as flattening an empty list adds nothing: "A", " " and "B" become "A" and
  // "B" with one empty line between them.
  return texts.flatMap((text) => text.trim() || []).join('\n\n');
}

/**
 * Copies and does not move, so the submitted game stays whole if a later step fails. The number
 * must be reserved already, because the builds are placed by it.
 */
async function copyFiles(
  { builds, pictures }: Services,
  game: PendingGame,
  gameId: number,
): Promise<void> {
  for (const picture of [game.cover, ...(JSON.parse(game.images) as string[])]) {
    await pictures.copy(picture, 'pending-games', 'games');
  }
  for (const platform of PLATFORMS) {
    const file = game[`${platform}File`];
    if (!file) continue;
    // The last argument is true for `html` alone, whose builds are played in a page.
    const from = pendingBuildPlace(game.id, file, platform === 'html');
    await builds.copy(from, buildPlace(gameId, platform, file));
  }
}

/** What staff decide about the games that developers submit. */
const approval: Resource = {
  schema: [
    // Links and pages from before name the game by the number that it had while it waited.
    `CREATE TABLE approvedGames (
      pendingGameId INTEGER PRIMARY KEY,
      gameId INTEGER NOT NULL UNIQUE REFERENCES games (id) ON DELETE CASCADE
    ) STRICT;`,
  ],

  routes(app, services) {
    const { database, outbox, builds } = services;

    /** Refuses a game that is no longer as staff have seen it. */
    const checkSeen = (game: PendingGame, account: Account): void => {
      // Compares the whole row, not just its number, so a single edited text is enough to refuse
      // the approval.
      if (isDeepStrictEqual(visiblePendingGame(database, game.id, account), game)) return;
      throw badRequest({
        en: 'The developer has just changed this game: look at it again',
        es: 'El desarrollador acaba de cambiar este juego: revísalo de nuevo',
      });
    };

    const approve = async (game: PendingGame, account: Account): Promise<void> => {
      checkSeen(game, account);
      const row = await toApproved(services, game);
      // A platform counts as missing if the submission names a file for it that `toApproved` has
      // not found among the arrived builds. Approving anyway would publish the game without it.
      const missing = PLATFORMS.filter(
        (platform) => game[`${platform}File`] && !row[`${platform}File`],
      );
      if (missing.length) {
        throw badRequest({
          en: `Builds of this game are still on their way: ${missing.join(', ')}`,
          es: `Todavía faltan por llegar archivos de este juego: ${missing.join(', ')}`,
        });
      }
      const id = reserveNumber(database, 'games', row);
      try {
        // Until the game is in its new place, nothing of the old one is touched.
        await copyFiles(services, game, id);
        database.transaction(() => {
          // Checked a second time, because copying files takes a while and the developer can
          // change the game meanwhile. Nothing waits within the transaction, so from here on the
          // row stays as it was seen.
          checkSeen(game, account);
          insertRow(database, 'games', { id, ...row });
          // These rows turn to the new game before the pending one is deleted, and after the new
          // one is inserted, so they refer to a game that exists throughout.
          for (const update of [
            'UPDATE eventGames SET gameId = ?, pendingGameId = NULL',
            'UPDATE jamSubmissions SET gameId = ?, pendingGameId = NULL',
          ]) {
            database.run(`${update} WHERE pendingGameId = ?`, id, game.id);
          }
          database.run('DELETE FROM pendingGames WHERE id = ?', game.id);
          // Remembers which game the old number became. The new row of `games` must exist by now,
          // as this table refers to it.
          insertRow(database, 'approvedGames', { pendingGameId: game.id, gameId: id });
          // The collaborators are a JSON list of account numbers. Going through `users` drops
          // those without an account: for "[4,9]", where 9 has gone, one row for 4 is added.
          database.run(
            `INSERT OR IGNORE INTO collaborators (gameId, userId)
             SELECT ?, users.id FROM users WHERE users.id IN (SELECT value FROM json_each(?))`,
            id,
            game.collaborators,
          );
          notify(services, game.developerId, { type: 'gameApproved' });
        });
      } catch (error) {
        // Clears the copies under the reserved number, not the pending files, so that staff can
        // try again.
        await removeGameFiles(services, { ...game, id });
        throw error;
      }
    };

    app.get('/api/pending-games', { onRequest: staff }, ({ query }, reply) => {
      // Fetches ids alone for the page; `read` then loads each game with its builds and signed
      // addresses.
      const { rows, totalItems } = pageOf<PendingRow>(database, query, {
        columns: 'pendingGames.id',
        from: 'pendingGames JOIN users ON users.id = developerId',
        // Who has waited longest comes first.
        order: 'pendingGames.id',
        searched: 'title',
      });
      const read = ({ id }: PendingRow) => {
        const game = database.get<PendingRow>(
          `SELECT pendingGames.*, users.nick AS developerName
           FROM pendingGames JOIN users ON users.id = developerId WHERE pendingGames.id = ?`,
          id,
        );
        return game && toListed(services, game);
      };
      return sendList(reply, 'pendingGames', rows, read, { totalItems });
    });

    app.post<Of>('/api/pending-games/approve/:game', { onRequest: staff }, async (request) => {
      const { params, account } = request;
      const game = visiblePendingGame(database, params.game, account);
      await builds.changes.take(`pending-games/${game.id}`, () => approve(game, account));
      // Reached only if the approval went through; a refusal above leaves the pending files where
      // they are.
      await removePendingGameFiles(services, game);
      return {};
    });

    app.put<Of>('/api/pending-games/reject/:game', { onRequest: staff }, async (request) => {
      const { params, body, account } = request;
      const game = visiblePendingGame(database, params.game, account);
      // An empty reason is refused, since the developer reads it both in the notification and in
      // the mail.
      const reason = new Fields(body).text('reason', { min: 1 });
      const reject = () => {
        // A colleague may have approved it meanwhile.
        visiblePendingGame(database, game.id, account);
        database.run('DELETE FROM pendingGames WHERE id = ?', game.id);
        notify(services, game.developerId, { type: 'gameRejected', reason });
        const developer = findAccount(database, game.developerId)!;
        // The texts go along because their row has just been deleted: the mail lets the developer
        // keep what they wrote.
        const mail = rejectionMail(developer, game.title, reason, textsOf(game));
        // Sent after the commit, so a rejection that is rolled back sends no mail.
        database.afterCommit(() => outbox.send(mail));
      };
      await builds.changes.take(`pending-games/${game.id}`, async () =>
        database.transaction(reject),
      );
      await removePendingGameFiles(services, game);
      return {};
    });
  },
};

export default approval;
