import { isDeepStrictEqual } from 'node:util';
import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { badRequest, forbidden } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';
import { publish } from '../games/game.ts';
import { notify } from '../notifications/notify.ts';
import { referenceColumn, type GameReference } from './game-reference.ts';
import { hasPassed, isTimeUp, relationTo, type CustomField, type Jam } from './jam.ts';
import { peopleOf } from './people.ts';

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
  jam !== undefined && !jam.finished && hasPassed(jam.startDate) && !isTimeUp(jam);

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
