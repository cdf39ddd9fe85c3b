import { isDeepStrictEqual } from 'node:util';
import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { holds, wanted } from '../data/search.ts';
import { badRequest, forbidden, notFound } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { PUBLIC, publish } from '../games/game.ts';
import { genresOf } from '../games/summary.ts';
import { notify } from '../notifications/notify.ts';
import { referenceColumn, type GameReference } from './game-reference.ts';
import { hasPassed, relationTo, type CustomField, type Jam } from './jam.ts';
import { peopleOf } from './people.ts';
import { toMember } from './record.ts';
import { votesIn } from './votes.ts';

/** A game in a jam, published or awaiting approval. */
interface SubmissionRow {
  readonly submissionId: number;
  readonly jamId: number;
  /** 0, or its place among the games that the hosts have selected. */
  readonly isSelected: number;
  readonly id: number;
  readonly isPendingGame: number;
  readonly title: string;
  readonly shortDescription: string;
  readonly urlIdentifier: string | null;
  readonly cover: string;
  readonly images: string;
  readonly genres: string;
  readonly developerId: number;
  /** JSON list of users' numbers. */
  readonly collaborators: string;
}

const columns = (table: string) =>
  ['id', 'title', 'shortDescription', 'urlIdentifier', 'cover', 'images', 'genres', 'developerId']
    .map((column) => `${table}.${column}`)
    .join(', ');

const SUBMISSIONS = `
  SELECT s.id AS submissionId, s.jamId, s.isSelected, 0 AS isPendingGame, ${columns('games')},
    (SELECT json_group_array(userId) FROM collaborators WHERE gameId = games.id) AS collaborators
  FROM jamSubmissions s JOIN games ON games.id = s.gameId WHERE ${PUBLIC}
  UNION ALL
  SELECT s.id, s.jamId, s.isSelected, 1, ${columns('pendingGames')}, collaborators
  FROM jamSubmissions s JOIN pendingGames ON pendingGames.id = s.pendingGameId`;

/** The games as a jam lists them. Pictures that are not public travel along, in a small size. */
async function toSubmissions(
  { database, pictures }: Services,
  jam: Jam,
  rows: readonly SubmissionRow[],
) {
  const votes = votesIn(
    database,
    jam,
    rows.map(({ submissionId }) => submissionId),
  );
  const areVotesShown = jam.votingType !== 'none' && (jam.finished || !jam.hiddenVotes);
  const member = (id: number) =>
    database.all<Account>('SELECT * FROM users WHERE id = ?', id).map(toMember);
  return Promise.all(
    rows.map(async ({ submissionId, ...game }) => {
      const names = JSON.parse(game.images) as string[];
      const isPendingGame = Boolean(game.isPendingGame);
      const draw = (name: string) =>
        pictures.toBase64('pending-games', name.replace('-large.', '-medium.'));
      return {
        ...game,
        jamId: undefined,
        isSelected: undefined,
        isPendingGame,
        genres: genresOf(game.genres),
        cover: isPendingGame ? await draw(game.cover) : game.cover,
        images: isPendingGame ? await Promise.all(names.slice(0, 1).map(draw)) : names,
        developer: member(game.developerId)[0],
        collaborators: (JSON.parse(game.collaborators) as number[]).flatMap(member),
        ...(areVotesShown && {
          votes: votes.get(submissionId) ?? {
            total: 0,
            ...(jam.votingType === 'rating' && {
              value: (JSON.parse(jam.votingCategories) as string[]).map(() => 0),
            }),
          },
        }),
      };
    }),
  );
}

interface Selection {
  readonly title?: string;
  readonly isSelected?: boolean;
  readonly page?: number;
  /** All, unless given. */
  readonly limit?: number;
}

/** Submissions of a jam, the latest first; the selected ones in the order of their selection. */
export async function listSubmissions(
  services: Services,
  jam: Jam,
  { title = '', isSelected = false, page = 1, limit = -1 }: Selection,
) {
  const where = `FROM (${SUBMISSIONS}) WHERE jamId = ? AND isSelected >= ? AND ${holds('title')}`;
  const values = [jam.id, isSelected, ...wanted(title)] as const;
  const { totalItems } = services.database.get<{ totalItems: number }>(
    `SELECT COUNT(*) AS totalItems ${where}`,
    ...values,
  )!;
  const rows = services.database.all<SubmissionRow>(
    `SELECT * ${where} ORDER BY ${isSelected ? 'isSelected' : 'submissionId DESC'} LIMIT ? OFFSET ?`,
    ...values,
    limit,
    (page - 1) * limit,
  );
  return { totalItems, submissions: await toSubmissions(services, jam, rows) };
}

/** The games on the places of a jam. */
export async function listPlaces(
  services: Services,
  jam: Jam,
  places: readonly (readonly number[])[],
) {
  const rows = services.database.all<SubmissionRow>(
    `SELECT * FROM (${SUBMISSIONS})
     WHERE jamId = ? AND submissionId IN (SELECT value FROM json_each(?))`,
    jam.id,
    JSON.stringify(places.flat()),
  );
  return Promise.all(
    places.map((place) =>
      toSubmissions(
        services,
        jam,
        place.flatMap((id) => rows.filter(({ submissionId }) => submissionId === id)),
      ),
    ),
  );
}

/** Pages that were loaded before a game was approved name it as the one in waiting. */
export function findSubmission(
  database: Database,
  jam: Jam,
  game: GameReference,
): number | undefined {
  const isTheGame = game.isPendingGame
    ? 'pendingGameId = ?2 OR gameId = (SELECT gameId FROM approvedGames WHERE pendingGameId = ?2)'
    : 'gameId = ?2';
  return database.get<{ id: number }>(
    `SELECT id FROM jamSubmissions WHERE jamId = ?1 AND (${isTheGame})`,
    jam.id,
    game.gameId,
  )?.id;
}

export function submissionOf(database: Database, jam: Jam, game: GameReference): number {
  const id = findSubmission(database, jam, game);
  if (id === undefined) {
    throw notFound({
      en: 'This game does not take part in the jam',
      es: 'Este juego no participa en la jam',
    });
  }
  return id;
}

/**
 * The user's games since the jam's start that are in no jam yet, also those not published yet. One
 * that was banned before it ended lets them go: its page, on which they could leave it, is gone.
 */
export function suitableGames(database: Database, jam: Jam, { id }: Account) {
  const since = jam.startDate ?? '';
  const inJams = (column: string) =>
    `SELECT ${column} FROM jamSubmissions JOIN jams ON jams.id = jamId
     WHERE ${column} IS NOT NULL AND (finished OR bannedSince IS NULL)`;
  return database
    .all<{ id: number; title: string; isPendingGame: number }>(
      `SELECT id, title, 0 AS isPendingGame FROM games
       WHERE developerId = ?1 AND launchDate >= ?2 AND NOT isPrivate AND bannedSince IS NULL
         AND id NOT IN (${inJams('gameId')})
       UNION ALL
       SELECT id, title, 1 FROM pendingGames WHERE developerId = ?1 AND uploadDate >= ?2
         AND id NOT IN (${inJams('pendingGameId')})`,
      id,
      since,
    )
    .map((game) => ({ ...game, isPendingGame: Boolean(game.isPendingGame) }));
}

/** Whether the user made the game, alone or with others. */
export const madeBy = (
  database: Database,
  { gameId, isPendingGame }: GameReference,
  { id }: Account,
): boolean =>
  database.get(
    isPendingGame
      ? `SELECT 1 FROM pendingGames WHERE id = ?1
           AND (developerId = ?2 OR ?2 IN (SELECT value FROM json_each(collaborators)))`
      : `SELECT 1 FROM games WHERE id = ?1
           AND (developerId = ?2 OR ?2 IN (SELECT userId FROM collaborators WHERE gameId = ?1))`,
    gameId,
    id,
  ) !== undefined;

/** Why a game can't be handed in, as the upload page shows it. */
const REFUSALS = {
  late: {
    en: 'The code for late submissions is wrong',
    es: 'El código para entregas tardías no es correcto',
  },
  closed: { en: 'This jam is closed', es: 'Esta jam está cerrada' },
  stranger: { en: 'You do not take part in this jam', es: 'No participas en esta jam' },
  time: { en: 'This jam does not take submissions now', es: 'Esta jam no acepta juegos ahora' },
  answers: {
    en: 'Please answer all questions of the jam',
    es: 'Responde a todas las preguntas de la jam',
  },
  changed: {
    en: 'The hosts have just changed the questions of this jam. Look at your answers again and send them once more.',
    es: 'Los anfitriones acaban de cambiar las preguntas de esta jam. Revisa tus respuestas y vuelve a enviarlas.',
  },
  again: {
    en: 'You already submitted a game for this jam',
    es: 'Ya has enviado un juego a esta jam',
  },
};

const isAnswer = ({ type, options }: CustomField, answer: unknown): boolean => {
  if (type === 'check') {
    return (
      Array.isArray(answer) &&
      answer.length === options.length &&
      answer.every((tick) => typeof tick === 'boolean')
    );
  }
  if (typeof answer !== 'string' || !answer || answer.length > 5000) return false;
  return type !== 'radio' || options.includes(answer);
};

/** Whether games can be handed in now. */
export const takesGames = (jam: Jam | undefined): boolean =>
  jam !== undefined && !jam.finished && hasPassed(jam.startDate) && !hasPassed(jam.endDate);

/** A jam without a vote may have closed by itself at its end: no results stand against a late game. */
export const takesLateGames = ({ finished, votingType, automaticFinish }: Jam): boolean =>
  !finished || (votingType === 'none' && Boolean(automaticFinish));

/**
 * Whether those who take part can hand in a game, only who holds the code for late ones, or nobody.
 * Votes that have been counted stand also against a game that came in time.
 */
function momentOf(jam: Jam, wasInTime: boolean): 'open' | 'late' | 'closed' {
  if (jam.bannedSince) return 'closed';
  const isHeldOpen = wasInTime && (!jam.finished || jam.votingType === 'none');
  if (isHeldOpen || takesGames(jam)) return 'open';
  return takesLateGames(jam) ? 'late' : 'closed';
}

interface Entry {
  readonly answers: unknown;
  /** What the user was asked. Answers go by their place, and hosts may have others by now. */
  readonly questions?: unknown;
  readonly lateCode?: string | undefined;
  /**
   * The game came before the end; or it was in the jam already, but nobody heard of it, and it was
   * handed in once more.
   */
  readonly wasInTime?: boolean;
}

/**
 * Why the user can't hand in a game now; a late-submission code opens the jam to whoever holds it.
 * To be asked before anything of the game is kept.
 */
export function checkEntry(
  database: Database,
  jam: Jam,
  account: Account,
  { answers, questions, lateCode, wasInTime = false }: Entry,
): void {
  const moment = momentOf(jam, wasInTime);
  if (moment === 'closed') throw forbidden(REFUSALS.closed);
  if (lateCode === undefined || lateCode !== jam.lateSubmissionCode) {
    // Who followed the link for late games of one jam may have chosen another one, which needs no code.
    if (moment === 'late' && lateCode !== undefined) throw forbidden(REFUSALS.late);
    if (moment === 'late' && jam.finished) throw forbidden(REFUSALS.closed);
    const { isCreator, isHost, isAccepted } = relationTo(database, jam, account);
    if (!isCreator && !isHost && !isAccepted) throw forbidden(REFUSALS.stranger);
    if (moment === 'late') throw forbidden(REFUSALS.time);
  }
  const fields = JSON.parse(jam.customFields) as CustomField[];
  if (questions && !isDeepStrictEqual(questions, fields)) throw forbidden(REFUSALS.changed);
  const given = Array.isArray(answers) ? answers : [];
  if (!fields.every((field, index) => isAnswer(field, given[index]))) {
    throw forbidden(REFUSALS.answers);
  }
  const hasEntered = database.get(
    `SELECT 1 FROM jamSubmissions s LEFT JOIN games ON games.id = gameId
     WHERE jamId = ? AND s.userId = ? AND bannedSince IS NULL`,
    jam.id,
    account.id,
  );
  // Pages take this status as "already submitted".
  if (hasEntered) throw badRequest(REFUSALS.again);
}

/** Puts a game into a jam, once `checkEntry` has passed. Its hosts hear of it. */
export function enterGame(
  services: Services,
  jam: Jam,
  account: Account,
  game: GameReference,
  answers: unknown,
): void {
  const { database } = services;
  const date = new Date().toISOString();
  if (jam.creatorId !== account.id) {
    database.run(
      `INSERT INTO jamParticipants (jamId, userId, isAccepted, joinDate) VALUES (?, ?, 1, ?)
       ON CONFLICT DO UPDATE SET isAccepted = 1`,
      jam.id,
      account.id,
      date,
    );
  }
  // A banned one makes room, and a banned jam lets its games go.
  database.run(
    `DELETE FROM jamSubmissions WHERE (jamId = ? AND userId = ?) OR ${referenceColumn(game)} = ?`,
    jam.id,
    account.id,
    game.gameId,
  );
  database.run(
    `INSERT INTO jamSubmissions (jamId, userId, ${referenceColumn(game)}, answers, date)
     VALUES (?, ?, ?, ?, ?)`,
    jam.id,
    account.id,
    game.gameId,
    JSON.stringify(Array.isArray(answers) ? answers : []),
    date,
  );
  // Its voters must find it. One that still waits comes out as soon as it is approved.
  if (!game.isPendingGame) publish(database, game.gameId);
  for (const { id } of peopleOf(database, jam, 'hosts')) {
    notify(services, id, { type: 'jamGameUploaded', jamId: jam.url, from: account.id });
  }
}
