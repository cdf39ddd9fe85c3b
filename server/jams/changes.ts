/*
 * Turns what hosts send about a jam into column values and refuses what can't stand. The readers
 * in `JAM_COLUMNS` look at one field at a time and give lists back as JSON text. The checks after
 * them look at the jam as a whole: what a new one needs, what is fixed by now, and whether its
 * dates and votes fit together. `dropUnusedVoting` goes by the `votingType` in the row, so a new
 * type must be written before it runs.
 */
import { fixedFields } from '../../web/kernel/jams/fixed-fields.ts';
import type { JamField } from '../../web/kernel/jams/jam-fields.ts';
import { address, clearable, date, flag, text, type Columns, colour } from '../data/columns.ts';
import type { Database } from '../data/database.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { CustomField, Jam } from './jam.ts';
import type { JamPicture } from './pictures.ts';

/**
 * `isAnswer` tells these apart: a check wants one boolean per option, a radio one of its options,
 * the other two any text that isn't empty.
 */
const FIELD_TYPES = ['input', 'textarea', 'radio', 'check'] as const;

/** Of one question: enough for all countries. When they change, each answer is compared with each. */
const MOST_OPTIONS = 300;

/**
 * Wraps a bare list entry as a field of its own, so that it goes through the same text reader as
 * whole fields.
 */
const readText = (value: unknown, name: string, max: number) =>
  new Fields({ [name]: value }).text(name, { min: 1, max });

/** A list of short texts, as JSON text. */
function readTexts(fields: Fields, name: string): string {
  const texts = fields.jsonList(name);
  if (texts.length > 30) {
    throw badRequest({
      en: `${name} must have at most 30 entries`,
      es: `${name} puede tener 30 entradas como máximo`,
    });
  }
  // An empty list gives exactly `[]`, the text that `checkRules` compares `votingCategories` with.
  return JSON.stringify(texts.map((text) => readText(text, name, 60)));
}

function readCustomFields(fields: Fields): string {
  const questions = fields.json('customFields', { max: 200_000 });
  // An empty list passes: `checkEntry` then has no answers to ask for.
  if (!Array.isArray(questions) || questions.length > 50) {
    throw badRequest('customFields must be a list of at most 50 questions');
  }
  return JSON.stringify(
    questions.map((entry): CustomField => {
      const question = new Fields(entry);
      const name = question.text('name', { max: 500 });
      const type = question.oneOf('type', FIELD_TYPES);
      const options = question.list('options').map((option) => readText(option, 'options', 500));
      // Nobody could answer it, so nobody could submit a game.
      if (type === 'radio' && !options.length) {
        throw badRequest({ en: `"${name}" needs options`, es: `"${name}" necesita opciones` });
      }
      if (options.length > MOST_OPTIONS) {
        throw badRequest({
          en: `"${name}" can have ${MOST_OPTIONS} options at most`,
          es: `"${name}" puede tener ${MOST_OPTIONS} opciones como máximo`,
        });
      }
      // Built anew from three keys, so anything else sent with a question is not stored.
      return { name, type, options };
    }),
  );
}

function readTimeZone(fields: Fields): string {
  const timeZone = fields.text('timeZone', { min: 1, max: 100 });
  try {
    // Made only for its error: the constructor throws a RangeError on a zone it doesn't know.
    new Intl.DateTimeFormat('en', { timeZone });
    return timeZone;
  } catch {
    throw badRequest('timeZone must name a time zone');
  }
}

/** What the hosts of a jam decide about it, but for its pictures. */
export const JAM_COLUMNS: Columns<Exclude<JamField, JamPicture>> = {
  name: (fields) => fields.visibleText('name', 120),
  description: text(1, 200),
  text: text(1, 5_000_000),
  url: address,
  primaryColor: colour,
  secondaryColor: colour,
  tags: readTexts,
  timeZone: readTimeZone,
  startDate: date,
  endDate: date,
  votingStart: date,
  votingEnd: date,
  votingType: (fields) => fields.oneOf('votingType', ['none', 'single', 'rating']),
  votingScope: (fields) => fields.oneOf('votingScope', ['all', 'participants', 'hosts']),
  votingCategories: readTexts,
  maxWinners: (fields) => fields.integer('maxWinners', { min: 1, max: 100 }),
  hiddenVotes: flag,
  automaticFinish: flag,
  isPrivate: flag,
  customFields: readCustomFields,
  editionOf: clearable((fields) => fields.integer('editionOf', { min: 1 })),
};

/**
 * Dates are not among these: `checkRules` lets a jam without them pass.
 */
const REQUIRED = ['name', 'description', 'text', 'url', 'primaryColor', 'secondaryColor'];

/** What a new jam can't be without. */
export function checkComplete(fields: Fields): void {
  fields.demand([...REQUIRED, 'votingType', 'votingScope']);
  for (const name of ['icon', 'banner']) {
    if (!fields.files(name).length) throw badRequest(`${name} must be a file`);
  }
}

/**
 * A jam without a vote keeps no dates of one: they would end the time for submissions. Part of a
 * transaction.
 */
export const dropUnusedVoting = (database: Database, jamId: number) =>
  database.run(
    "UPDATE jams SET votingStart = NULL, votingEnd = NULL WHERE id = ? AND votingType = 'none'",
    jamId,
  );

export const ENDED = { en: 'This jam has ended', es: 'Esta jam ha terminado' };

/** Refuses what is fixed by now: votes, or winners, would no longer be what people gave or won. */
export function checkOpen(jam: Jam, changed: Jam): void {
  // What is fixed follows from the jam before the change, so a change can't free its own fields.
  // Sending a fixed value again unchanged passes, even once the jam has finished. Lists are JSON
  // text here, so `===` compares their content.
  if (fixedFields(jam).every((name) => changed[name] === jam[name])) return;
  if (jam.finished) throw badRequest(ENDED);
  throw badRequest({
    en: 'The voting has begun: who votes, and how, can no longer be changed',
    es: 'Las votaciones han empezado: ya no se puede cambiar quién vota ni cómo',
  });
}

type Dates = Pick<Jam, 'startDate' | 'endDate' | 'votingStart' | 'votingEnd'>;

/** Refuses what no jam can run by. */
export function checkRules(jam: Dates & Pick<Jam, 'votingType' | 'votingCategories'>): void {
  // Compares dates as text, which follows time only while both have the same ISO format. Equal
  // ones count as reversed: 10:00 to 10:00 is refused, 10:00 to 10:01 passes. A missing date on
  // either side refuses nothing.
  const isReversed = (start: string | null, end: string | null) =>
    start !== null && end !== null && end <= start;
  if (isReversed(jam.startDate, jam.endDate)) {
    throw badRequest({
      en: 'The jam must end after it starts',
      es: 'La jam debe terminar después de empezar',
    });
  }
  // Voting dates left from an earlier type must not block such a jam; `dropUnusedVoting` clears
  // them in the row.
  if (jam.votingType === 'none') return;
  if (isReversed(jam.votingStart, jam.votingEnd)) {
    throw badRequest({
      en: 'The voting must end after it starts',
      es: 'Las votaciones deben terminar después de empezar',
    });
  }
  if (jam.votingType === 'rating' && jam.votingCategories === '[]') {
    throw badRequest({
      en: 'Ratings need at least one category',
      es: 'Las calificaciones necesitan al menos una categoría',
    });
  }
}
