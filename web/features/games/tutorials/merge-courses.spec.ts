/*
 * Checks how two edited copies of one course are put together, each compared with the course both
 * started from. Courses are written as short texts, which courseOf turns into episodes for the
 * input and for the expected result alike. The table holds edits that can stand side by side, and
 * the last test holds two that cannot.
 */
import type { TutorialEpisode } from '@kernel/records/tutorial';
import { mergeCourses } from './merge-courses';

/** An episode for each text, such as "Start: a b" with the title "Start" and two parts. */
const courseOf = (...episodes: string[]): TutorialEpisode[] =>
  episodes.map((episode) => {
    const [title = '', parts = ''] = episode.split(':');
    // "One: a b" gives the parts a and b. Without the filter, an episode with nothing after its
    // colon would get one part with empty content.
    const contents = parts.trim().split(' ').filter(Boolean);
    return {
      title,
      parts: contents.map((content) => ({
        title: '',
        type: content.startsWith('https:') ? 'video' : 'text',
        content,
        language: null,
        description: null,
      })),
    };
  });

describe('a course that two people have changed', () => {
  // The common starting point of the tests; whether something counts as added, changed or deleted
  // is measured against it.
  const before = courseOf('One: a b', 'Two: c', 'Three: d');

  // Each row holds a name, my course, theirs and the merged one. When both add an episode, theirs
  // goes right after Three, its neighbour in their list, and so before mine.
  it.each([
    [
      'both add an episode',
      ['One: a b', 'Two: c', 'Three: d', 'Mine: m'],
      ['One: a b', 'Two: c', 'Three: d', 'Theirs: t'],
      ['One: a b', 'Two: c', 'Three: d', 'Theirs: t', 'Mine: m'],
    ],
    [
      'each changes a part of the same episode, and one adds another',
      ['One: A b', 'Two: c', 'Three: d'],
      ['One: a B e', 'Two: c', 'Three: d'],
      ['One: A B e', 'Two: c', 'Three: d'],
    ],
    ['each deletes an episode', ['Two: c', 'Three: d'], ['One: a b', 'Three: d'], ['Three: d']],
    [
      'one deletes what the other has changed',
      ['One: a b', 'Three: D'],
      ['One: a b', 'Two: C'],
      ['One: a b', 'Two: C', 'Three: D'],
    ],
    [
      'one gives an episode another title, and the other writes before it',
      ['One: a b', 'Second: c', 'Three: d'],
      ['Zero: z', 'One: a b', 'Two: c', 'Three: d'],
      ['Zero: z', 'One: a b', 'Second: c', 'Three: d'],
    ],
    [
      'no answer came to the first save',
      ['One: a b', 'Two: c', 'Three: d', 'Mine: https://youtu.be/abcdefghijk'],
      ['One: a b', 'Two: c', 'Three: d', 'Mine: https://www.youtube.com/embed/abcdefghijk'],
      ['One: a b', 'Two: c', 'Three: d', 'Mine: https://youtu.be/abcdefghijk'],
    ],
  ])('keeps the work of both when %s', (_name, mine, theirs, merged) => {
    const { course, replaced } = mergeCourses({
      before,
      mine: courseOf(...mine),
      theirs: courseOf(...theirs),
    });
    expect(course).toEqual(courseOf(...merged));
    // Nothing is reported as long as no field was changed by both.
    expect(replaced).toEqual([]);
  });

  it('tells what one text would replace of the other', () => {
    const { course, replaced } = mergeCourses({
      before,
      mine: courseOf('One: a mine', 'Two: c', 'Three: d'),
      theirs: courseOf('One: a theirs', 'Two: c', 'Three: d'),
    });
    // The words after the colon are separate parts, so a is untouched and both have changed b, one
    // to "mine" and the other to "theirs". My content wins, and theirs is reported as replaced.
    expect(course[0]).toEqual(courseOf('One: a mine')[0]);
    expect(replaced).toEqual(['theirs']);
  });
});
