import { type Tasks, openOnes } from '@ui-kit/wizard/tasks';
import type { JamDate } from './fixed-dates';
import type { JamForm } from './jam-form';

const isReversed = (start: Date | null, end: Date | null) => !!start && !!end && end <= start;

const isAnyNew = (form: JamForm, ...dates: JamDate[]): boolean => {
  const changes = form.changes();
  return dates.some((date) => date in changes);
};

/** An end alone would close the jam, or its voting, before anybody could take part. */
const lacksStart = (form: JamForm, start: JamDate, end: JamDate, ...others: JamDate[]): boolean =>
  isAnyNew(form, start, end, ...others) &&
  !form.controls[start].value &&
  !!form.controls[end].value;

/** By a draft from weeks ago, or a slip in the calendar: what ends or begins at once does so for good. */
const isOver = (form: JamForm, name: JamDate): boolean => {
  const date = form.changes()[name];
  return !!date && date <= new Date();
};

const basics = (form: JamForm): Tasks => {
  const { pictures, controls } = form;
  const { name, description, startDate, endDate } = controls;
  const isMissing = ({ file, current, isInvalid }: (typeof pictures)['icon']) =>
    !current() && (!file() || isInvalid());
  return [
    [isMissing(pictures.banner), $localize`:@@jam-hosting.todo.banner:Select a banner`],
    [isMissing(pictures.icon), $localize`:@@jam-hosting.todo.icon:Select an icon`],
    [name.invalid, $localize`:@@jam-hosting.todo.name:Write the name`],
    [description.invalid, $localize`:@@jam-hosting.todo.description:Write the description`],
    [
      lacksStart(form, 'startDate', 'endDate'),
      $localize`:@@jam-hosting.todo.start:Select the start date or clear the end date`,
    ],
    [
      isReversed(startDate.value, endDate.value),
      $localize`:@@jam-hosting.todo.dates:Let the jam end after it starts`,
    ],
    [isOver(form, 'endDate'), $localize`:@@jam-hosting.todo.over:Let the jam end in the future`],
  ];
};

const advanced = ({ controls }: JamForm, isUrlInUse: boolean): Tasks => {
  const { text, url, tags, customFields } = controls;
  return [
    [text.invalid, $localize`:@@jam-hosting.todo.text:Write the text body`],
    [tags.invalid, $localize`:@@jam-hosting.todo.tags:Keep 30 tags at most`],
    [url.hasError('required'), $localize`:@@jam-hosting.todo.url:Choose the URL of the jam`],
    [
      url.hasError('kebabCase'),
      $localize`:@@jam-hosting.todo.badUrl:Use only letters without accents, digits and hyphens in the URL`,
    ],
    [isUrlInUse && url.valid, $localize`:@@jam-hosting.todo.usedUrl:Choose another URL`],
    [
      customFields.getRawValue().some(({ type, options }) => type === 'radio' && !options.length),
      $localize`:@@jam-hosting.todo.options:Give each question with one answer its options`,
    ],
  ];
};

/**
 * Whoever gives a jam more time may forget its voting, which would end the time for submissions, and
 * then the jam. Dates that can't be changed any more stay as they are.
 */
export function isVotingTooEarly(form: JamForm): boolean {
  const { votingType, endDate, votingStart, votingEnd } = form.getRawValue();
  const first = votingStart ?? votingEnd;
  const isNew = isAnyNew(form, 'endDate', votingStart ? 'votingStart' : 'votingEnd');
  return votingType !== 'none' && isNew && !!endDate && !!first && first < endDate;
}

/** Without an end date, the time for games ends with the start of the voting. */
function lacksTimeForGames(form: JamForm): boolean {
  const { startDate, endDate, votingStart } = form.getRawValue();
  const isNew = isAnyNew(form, 'startDate', 'endDate', 'votingStart');
  return isNew && !endDate && !!votingStart && (!startDate || votingStart <= startDate);
}

/** Of a jam without a vote, the rest doesn't matter. */
const voting = (form: JamForm): Tasks => {
  const { votingType, votingStart, votingEnd, votingCategories, maxWinners } = form.controls;
  const hasVoting = votingType.value !== 'none';
  return [
    [
      form.hasError('requiredIfFirstValue'),
      $localize`:@@jam-hosting.todo.categories:Name a voting category`,
    ],
    [
      // They are sent with any kind of vote.
      votingCategories.invalid,
      $localize`:@@jam-hosting.todo.manyCategories:Keep 30 voting categories at most`,
    ],
    [
      hasVoting && maxWinners.invalid,
      $localize`:@@jam-hosting.todo.winners:Give the number of winners as a whole number`,
    ],
    [
      hasVoting && lacksTimeForGames(form),
      $localize`:@@jam-hosting.todo.voteAlone:Let the jam start before its voting or clear the voting dates`,
    ],
    [
      hasVoting && isOver(form, 'votingStart'),
      $localize`:@@jam-hosting.todo.votingOver:Let the voting start in the future`,
    ],
    [
      hasVoting && isOver(form, 'votingEnd'),
      $localize`:@@jam-hosting.todo.votingEnd:Let the voting end in the future`,
    ],
    [
      hasVoting && lacksStart(form, 'votingStart', 'votingEnd', 'endDate'),
      $localize`:@@jam-hosting.todo.votingStart:Select the voting start date or clear the voting end date`,
    ],
    [
      hasVoting && isReversed(votingStart.value, votingEnd.value),
      $localize`:@@jam-hosting.todo.votingDates:Let the voting end after it starts`,
    ],
    [
      isVotingTooEarly(form),
      $localize`:@@jam-hosting.todo.earlyVoting:Let the voting start after the jam ends`,
    ],
  ];
};

/** What keeps a host from going on, in each group of fields. */
export const openTasks = (form: JamForm, isUrlInUse: boolean): readonly string[][] =>
  [basics(form), advanced(form, isUrlInUse), voting(form), []].map(openOnes);
