/*
 * Turns rows of `jams` into the records that lists, a jam's page and a game's page show, and
 * writes nothing to the database. The page's record is the listed one with more spread over it, so
 * a column added to the list shows up on both. JSON texts are parsed and 0 or 1 become booleans
 * here. A game's page gets its own, smaller record, where the jam's results and the game's stored
 * answers are worked out for that one game.
 */
import { findAccount, type Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { publicPart } from '../data/rows.ts';
import { referenceColumn, type GameReference } from './game-reference.ts';
import { isInsider, LISTED_ROW, type CustomField, type Jam, type ListedJam } from './jam.ts';
import { placesOf } from './results.ts';

/** Somebody who made a game or a jam. */
export const toMember = ({ id, nick, avatar, urlIdentifier }: Account) => ({
  id,
  name: nick,
  avatar,
  urlIdentifier,
});

/** What a jam's page shows of its other editions, which may be many, with long texts. */
const EDITION = 'id, url, name, description, icon, primaryColor, secondaryColor';

/** A jam as lists show it. */
export function toListedJam(database: Database, jam: ListedJam) {
  const { participantsNumber } = database.get<{ participantsNumber: number }>(
    'SELECT COUNT(*) AS participantsNumber FROM jamParticipants WHERE jamId = ? AND isAccepted',
    jam.id,
  )!;
  // The raw row goes first, so that the parsed lists and real booleans below replace its texts and
  // numbers. Everybody learns through `needsInvitation` that a private jam has a code, but not the
  // code itself.
  return {
    ...publicPart(jam, LISTED_ROW),
    tags: JSON.parse(jam.tags) as string[],
    votingCategories: JSON.parse(jam.votingCategories) as string[],
    customFields: JSON.parse(jam.customFields) as CustomField[],
    hiddenVotes: Boolean(jam.hiddenVotes),
    automaticFinish: Boolean(jam.automaticFinish),
    isPrivate: Boolean(jam.isPrivate),
    finished: Boolean(jam.finished),
    needsInvitation: Boolean(jam.isPrivate) && jam.invitationCode !== null,
    participantsNumber,
  };
}

/**
 * Null for a jam that is not banned, as `&&` then passes on the empty `bannedSince`.
 */
export const toBanInfo = ({ bannedSince, banReason, revalidationSent }: Jam) =>
  bannedSince && {
    since: bannedSince,
    reason: banReason,
    revalidationSent: Boolean(revalidationSent),
  };

/** Everything that the jam's own page shows. */
export function toJam(database: Database, jam: Jam, caller: Account | null) {
  const { invitationCode, lateSubmissionCode } = jam;
  const isOpen = 'bannedSince IS NULL';
  // Without `editionOf` this compares with NULL, which matches no row.
  const original = database.get(
    `SELECT ${EDITION} FROM jams WHERE id = ? AND ${isOpen}`,
    jam.editionOf,
  );
  // `editionOf` turns from a number into the original's record, or null if that is banned. The
  // series is followed both up and down, and UNION drops repeats, so it ends even on a circle.
  // With jams 7 and 9 both editions of 3, jam 7 finds 3, then 9, and lists only 9. The 0 stands in
  // for a missing original because NOT IN with a NULL would let no row through.
  return {
    ...toListedJam(database, jam),
    text: jam.text,
    styles: jam.styles,
    ...(isInsider(database, jam, caller) && { invitationCode, lateSubmissionCode }),
    editionOf: original ?? null,
    otherEditions: database.all(
      `WITH RECURSIVE series (id) AS (
         SELECT ?1
         UNION SELECT editionOf FROM series JOIN jams USING (id) WHERE editionOf IS NOT NULL
         UNION SELECT jams.id FROM series JOIN jams ON editionOf = series.id
       )
       SELECT ${EDITION} FROM jams
       WHERE id IN series AND id NOT IN (?1, ?2) AND ${isOpen} ORDER BY id DESC`,
      jam.id,
      jam.editionOf ?? 0,
    ),
    creator: toMember(findAccount(database, jam.creatorId)!),
    hosts: database
      .all<Account>(
        'SELECT users.* FROM jamHosts JOIN users ON users.id = userId WHERE jamId = ? ORDER BY nick',
        jam.id,
      )
      .map(toMember),
    banInfo: toBanInfo(jam),
  };
}

/** The jam that a game takes part in, as the game's page shows it. */
export function jamOfGame(database: Database, game: GameReference) {
  const entry = database.get<{ id: number; jamId: number; answers: string }>(
    `SELECT s.id, jamId, answers FROM jamSubmissions s JOIN jams ON jams.id = jamId
     WHERE ${referenceColumn(game)} = ? AND bannedSince IS NULL`,
    game.gameId,
  );
  if (!entry) return undefined;
  const jam = database.get<Jam>('SELECT * FROM jams WHERE id = ?', entry.jamId)!;
  const customFields = JSON.parse(jam.customFields) as CustomField[];
  const answers = JSON.parse(entry.answers) as (string | boolean[])[];
  // Submissions that tie share a place: in [[4], [8, 9]] entry 9 has index 1 and so place 2. One
  // that is nowhere gets -1, which becomes place 0 and no win.
  const place = placesOf(database, jam).findIndex((ids) => ids.includes(entry.id));
  return {
    id: jam.id,
    url: jam.url,
    name: jam.name,
    icon: jam.icon,
    trophyImage: jam.winnerTrophyImage ?? '',
    primaryColor: jam.primaryColor,
    secondaryColor: jam.secondaryColor,
    customFields,
    customFieldsResponses: customFields.map(({ options }, index) => {
      // Answers are matched to questions by index alone. Ticks [true, false, true] on options A,
      // B, C read "A, C"; a question without an answer stays undefined.
      const answer = answers[index];
      // Ticks say nothing without the options that they belong to.
      return Array.isArray(answer) ? options.filter((_, tick) => answer[tick]).join(', ') : answer;
    }),
    isWinner: place >= 0,
    place: place + 1,
  };
}
