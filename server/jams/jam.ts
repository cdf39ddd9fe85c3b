import type { JamField } from '../../web/kernel/jams/jam-fields.ts';
import type { Account, Role } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { isStaff } from '../frame/caller.ts';
import { forbidden, notFound } from '../frame/errors.ts';

/** A question that a jam asks of each submission. */
export interface CustomField {
  readonly name: string;
  readonly type: 'input' | 'textarea' | 'radio' | 'check';
  readonly options: readonly string[];
}

/** A row of `jams`. Flags are 0 or 1; lists and records are JSON text; dates are UTC texts. */
export interface Jam {
  readonly id: number;
  readonly url: string;
  readonly creatorId: number;
  readonly name: string;
  readonly description: string;
  /** HTML. */
  readonly text: string;
  readonly icon: string;
  readonly banner: string;
  readonly winnerTrophyImage: string | null;
  readonly primaryColor: string;
  readonly secondaryColor: string;
  readonly tags: string;
  readonly timeZone: string;
  readonly startDate: string | null;
  readonly endDate: string | null;
  readonly votingStart: string | null;
  readonly votingEnd: string | null;
  readonly votingType: 'none' | 'single' | 'rating';
  readonly votingScope: 'all' | 'participants' | 'hosts';
  readonly votingCategories: string;
  readonly maxWinners: number;
  readonly hiddenVotes: number;
  readonly automaticFinish: number;
  readonly isPrivate: number;
  readonly finished: number;
  readonly invitationCode: string | null;
  readonly lateSubmissionCode: string | null;
  readonly customFields: string;
  readonly editionOf: number | null;
  readonly styles: string;
  /** The places, first one first, each with the numbers of its submissions; from the finish on. */
  readonly results: string;
  readonly bannedSince: string | null;
  readonly banReason: string | null;
  readonly revalidationSent: number;
}

/** What lists read of a jam. Its long texts would take as much time as all the rest of a page. */
export type ListedJam = Omit<Jam, 'text' | 'styles'>;

/** Each with whether everybody may know it. */
export const LISTED_ROW = {
  id: true,
  url: true,
  creatorId: true,
  name: true,
  description: true,
  icon: true,
  banner: true,
  winnerTrophyImage: true,
  primaryColor: true,
  secondaryColor: true,
  tags: true,
  timeZone: true,
  startDate: true,
  endDate: true,
  votingStart: true,
  votingEnd: true,
  votingType: true,
  votingScope: true,
  votingCategories: true,
  maxWinners: true,
  hiddenVotes: true,
  automaticFinish: true,
  isPrivate: true,
  finished: true,
  customFields: true,
  editionOf: true,
  invitationCode: false,
  lateSubmissionCode: false,
  results: false,
  bannedSince: false,
  banReason: false,
  revalidationSent: false,
} as const satisfies Record<keyof ListedJam | Exclude<JamField, 'text'>, boolean>;

export const LISTED = Object.keys(LISTED_ROW)
  .map((column) => `jams.${column}`)
  .join(', ');

/** What somebody is in a jam. */
export interface Relation {
  readonly role: Role;
  readonly isCreator: boolean;
  readonly isHost: boolean;
  readonly hasJoined: boolean;
  readonly isAccepted: boolean;
}

export function relationTo(database: Database, jam: Jam, { id, role }: Account): Relation {
  const participant = database.get<{ isAccepted: number }>(
    'SELECT isAccepted FROM jamParticipants WHERE jamId = ? AND userId = ?',
    jam.id,
    id,
  );
  const host = database.get('SELECT 1 FROM jamHosts WHERE jamId = ? AND userId = ?', jam.id, id);
  return {
    role,
    isCreator: jam.creatorId === id,
    isHost: host !== undefined,
    hasJoined: participant !== undefined,
    isAccepted: Boolean(participant?.isAccepted),
  };
}

const manages = (database: Database, jam: Jam, account: Account): boolean => {
  const { isCreator, isHost } = relationTo(database, jam, account);
  return isCreator || isHost;
};

/** Whether somebody reads what only hosts and staff may know. */
export const isInsider = (database: Database, jam: Jam, caller: Account | null): boolean =>
  caller !== null && (isStaff(caller) || manages(database, jam, caller));

const unknown = () => notFound({ en: 'There is no such jam', es: 'Esa jam no existe' });

/**
 * The jam, also while it is banned: people take back what is theirs. `key` is its number or its
 * address word.
 */
export function existingJam(database: Database, key: string | number): Jam {
  const column = /^\d+$/.test(String(key)) ? 'id' : 'url';
  const jam = database.get<Jam>(`SELECT * FROM jams WHERE ${column} = ?`, key);
  if (!jam) throw unknown();
  return jam;
}

/** The jam, if whoever asks may know of it. */
export function visibleJam(database: Database, key: string | number, caller: Account | null): Jam {
  const jam = existingJam(database, key);
  if (jam.bannedSince && !isInsider(database, jam, caller)) throw unknown();
  return jam;
}

/** The jam, for a request that its creator, its hosts and staff may send. */
export function managedJam(database: Database, key: string | number, account: Account): Jam {
  const jam = visibleJam(database, key, account);
  if (!isInsider(database, jam, account)) {
    throw forbidden({
      en: 'You are not a host of this jam',
      es: 'No eres anfitrión de esta jam',
    });
  }
  return jam;
}

/** The jam, for a request that only its creator and its hosts may send. */
export function hostedJam(database: Database, key: string | number, account: Account): Jam {
  const jam = visibleJam(database, key, account);
  if (!manages(database, jam, account)) {
    throw forbidden({
      en: 'You are not a host of this jam',
      es: 'No eres anfitrión de esta jam',
    });
  }
  return jam;
}

/** Whether a date is set and over. */
export const hasPassed = (date: string | null): boolean =>
  date !== null && Date.parse(date) < Date.now();

/** Whether it is too late to take part. Without an end date, there is time until the voting. */
export const isTimeUp = ({ endDate, votingStart }: Jam): boolean =>
  hasPassed(endDate ?? votingStart);

/** Whether nothing is left to do in a jam but to close it. */
export const isOver = ({
  votingType,
  endDate,
  votingEnd,
}: Pick<Jam, 'votingType' | 'endDate' | 'votingEnd'>): boolean =>
  hasPassed(votingEnd) || (votingType === 'none' && hasPassed(endDate));

export const isVoting = (jam: Jam): boolean =>
  !jam.finished &&
  !jam.bannedSince &&
  jam.votingType !== 'none' &&
  hasPassed(jam.votingStart) &&
  !hasPassed(jam.votingEnd);
