/*
 * Checks how edits in a JamForm become the changes that are sent, and how they survive a jam that
 * was stored anew meanwhile. The form follows the stored values, is patched as a user would, and
 * is then read through changesOf, openTasks or its own changes. Several tests patch the same form
 * step by step, so the order of their expectations matters.
 */
import { pictureFile } from '@backend/testing/pictures';
import type { Jam } from '@kernel/records/jam';
import { JamForm, type JamValues } from '../fields/jam-form';
import { isVotingTooEarly, openTasks } from '../fields/open-tasks';
import { changesOf, joinQuestions, restoreChanges, valuesOf } from './jam-changes';

/**
 * The start carries 30 seconds on purpose, for the test of the date picker. Dates that are left
 * out, such as those of the voting, become null in valuesOf.
 */
const jam = {
  id: 5,
  url: 'kites',
  name: 'Kites',
  description: 'Wind',
  text: '<p>Up</p>',
  primaryColor: '#000',
  secondaryColor: '#fff',
  tags: ['wind'],
  startDate: '2030-01-01T10:00:30.000Z',
  endDate: null,
  votingType: 'rating',
  votingScope: 'all',
  votingCategories: ['Art'],
  maxWinners: 2,
  hiddenVotes: true,
  isPrivate: false,
  automaticFinish: true,
  customFields: [{ name: 'Why?', type: 'input', options: [] }],
  editionOf: { id: 3 },
} as unknown as Jam;

describe('the changes of a jam', () => {
  let form: JamForm;
  beforeEach(() => {
    form = new JamForm();
    form.follow(valuesOf(jam));
  });

  // The stored start is 10:00:30. A picker that works in minutes gives back 10:00:00, which must
  // not count as an edit, while 10:01:00 must.
  it('are none for a date that a picker reports back without its seconds', () => {
    form.patchValue({ startDate: new Date('2030-01-01T10:00:00Z') });
    expect(form.hasChanges).toBe(false);
    form.patchValue({ startDate: new Date('2030-01-01T10:01:00Z') });
    expect(form.hasChanges).toBe(true);
  });

  it('hold what was changed, in the form in which it travels', () => {
    form.patchValue({ url: 'My Kites', maxWinners: '3', editionOf: 'no', startDate: null });
    // The time zone depends on the machine that runs the test, so it is checked for its type
    // alone. It is there because a date has changed.
    const { timeZone, ...changed } = changesOf(form);
    expect(timeZone).toEqual(expect.any(String));
    // The url becomes kebab-case, the text '3' a number, and 'no', the choice of no edition, null.
    // A cleared date is null too, whereas toEqual passes over the undefined fields of the
    // untouched dates.
    expect(changed).toEqual({ url: 'my-kites', maxWinners: 3, editionOf: null, startDate: null });
    // Half a winner makes the control invalid, so the number is left out rather than sent.
    form.patchValue({ maxWinners: '2.5' });
    expect(changesOf(form).maxWinners).toBeUndefined();
  });

  it('are too early for the voting of a jam that gets more time', () => {
    const day = (date: number) => new Date(Date.UTC(2030, 0, date));
    // Voting begins on the 5th, just when the jam ends, and closes on the 8th.
    const dates = { endDate: day(5), votingStart: day(5), votingEnd: day(8) };
    // Starts from a new form each time, so these cases do not build on each other.
    const isEarly = (changes: Partial<JamValues>, stored: object = {}) => {
      form = new JamForm();
      form.follow({ ...valuesOf(jam), ...dates, ...stored });
      form.patchValue(changes);
      return isVotingTooEarly(form);
    };
    expect(isEarly({ votingEnd: day(9) })).toBe(false);
    // The jam now ends on the 6th, a day after its voting starts. Moving that start to the 7th as
    // well, or dropping the vote, settles it.
    expect(isEarly({ endDate: day(6) })).toBe(true);
    expect(isEarly({ endDate: day(6), votingStart: day(7) })).toBe(false);
    expect(isEarly({ endDate: day(6), votingType: 'none' })).toBe(false);
    // Without a start for the voting, its end on the 8th is what the new end of the 9th is
    // measured against.
    expect(isEarly({ endDate: day(9) }, { votingStart: null })).toBe(true);
    // The voting is on already.
    expect(isEarly({ votingEnd: day(9) }, { votingStart: day(4) })).toBe(false);
  });

  it('need a start beside an end, by which alone the jam would close', () => {
    // Patches add up from call to call, so each expectation also rests on the edits before it.
    const lacks = (changes: Partial<JamValues>) => {
      form.patchValue(changes);
      return openTasks(form, false)
        .flat()
        .filter((task) => task.includes('or clear'));
    };
    const [start, end] = [new Date('2030-01-01'), new Date('2030-01-05')];
    form.follow({ ...valuesOf(jam), votingStart: null, votingEnd: end });
    // The stored gap, a voting end without a start, is not held against a host who only renames
    // the jam. It comes up once a date is touched.
    expect(lacks({ name: 'Kite' })).toEqual([]);
    expect(lacks({ endDate: end })).toEqual([
      'Select the voting start date or clear the voting end date',
    ]);
    expect(lacks({ votingStart: end, startDate: null })).toEqual([
      'Select the start date or clear the end date',
    ]);
    const noTime = ['Let the jam start before its voting or clear the voting dates'];
    // Start and end are both empty by now, and the voting starts on the 5th. A start on that same
    // 5th leaves no time either, but the 1st does.
    expect(lacks({ endDate: null })).toEqual(noTime);
    expect(lacks({ startDate: end })).toEqual(noTime);
    expect(lacks({ startDate: start })).toEqual([]);
    expect(lacks({ votingStart: null, votingType: 'none' })).toEqual([]);

    const past = new Date('2020-01-05');
    const startDate = new Date('2020-01-01');
    // The past start is stored already, so the end is the date that is judged as new.
    form.follow({ ...valuesOf(jam), startDate });
    form.patchValue({ startDate, endDate: past });
    expect(openTasks(form, false).flat()).toContain('Let the jam end in the future');
    form.patchValue({ votingStart: past, votingType: 'single' });
    expect(openTasks(form, false).flat()).toContain('Let the voting start in the future');
    form.patchValue({ votingEnd: new Date('2020-01-06') });
    expect(openTasks(form, false).flat()).toContain('Let the voting end in the future');
  });

  it('come back without dates that have passed meanwhile, which would keep back the rest', () => {
    const ended = { ...jam, endDate: '2020-01-05T10:00:00Z', status: 'pre-votings' } as const;
    form.follow(valuesOf(ended));
    // The typed end of the 6th is dropped for the stored 5th, since that date has passed, and the
    // new name is all that remains.
    restoreChanges(form, { name: 'Kite', endDate: new Date('2020-01-06') }, ended);
    expect(form.changes()).toEqual({ name: 'Kite' });
  });

  it('hold no more tags and categories than the server takes', () => {
    const excess = (texts: string[]) => {
      form.patchValue({ tags: texts, votingCategories: texts });
      return openTasks(form, false)
        .flat()
        .filter((task) => task.startsWith('Keep'));
    };
    // Thirty equal words show that entries are counted, not different words: 30 are accepted and
    // the 31st brings up both tasks.
    const texts = Array<string>(30).fill('wind');
    expect(excess(texts)).toEqual([]);
    const tasks = ['Keep 30 tags at most', 'Keep 30 voting categories at most'];
    expect(excess([...texts, 'kite'])).toEqual(tasks);
  });

  it('leave the questions of another host in place', () => {
    const [why, how, when] = ['Why?', 'How?', 'When?'].map((name) => ({ name }));
    const stored = valuesOf(jam).customFields;
    const now = { ...jam, customFields: [...stored, { ...stored[0]!, ...how }] };
    // This host has not touched the questions yet, so joining leaves the form alone.
    joinQuestions(form, jam, now);
    expect(form.hasChanges).toBe(false);
    form.controls.customFields.addCustomField(when);
    // The second round stands for a repeated save and must not add 'How?' again.
    for (let save = 0; save < 2; save++) joinQuestions(form, jam, now);
    form.follow(valuesOf(now));
    // The host's own new question keeps its place, and the other host's comes after it.
    expect(changesOf(form).customFields).toMatchObject([why, when, how]);
  });

  it('leave out a picture that is too large, but not a trophy that is a large drawing', async () => {
    // A banner of exactly 4 MiB is left out, while an icon one byte smaller is kept. The drawing
    // is larger still, but it comes out as a webp file and so remains.
    const size = 4 * 1024 * 1024;
    const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9">${' '.repeat(size)}</svg>`;
    await form.pictures.banner.take(await pictureFile('wide.png', size));
    await form.pictures.icon.take(await pictureFile('square.png', size - 1));
    await form.pictures.winnerTrophyImage.take(
      new File([drawing], 'cup.svg', { type: 'image/svg+xml' }),
    );
    const { banner, icon, winnerTrophyImage } = form.chosenPictures();
    expect([banner, icon?.size, winnerTrophyImage?.name]).toEqual([
      undefined,
      size - 1,
      'cup.webp',
    ]);
  });
});
