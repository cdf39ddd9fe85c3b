/*
 * Runs the title builder without loaded genres, where ids count from 16, and then with a list of
 * them.
 */
import { dynamicTitleBuilder } from './search-title';

describe('dynamicTitleBuilder', () => {
  // The last row has only unknown values: each drops out without a trace.
  it.each([
    [{ orderBy: 'launchDate' }, 'Explore most recent games'],
    [
      { orderBy: 'score', system: 'html', genres: '26,32', engine: 'Godot' },
      'Explore top rated HTML5 horror, puzzle games made with Godot',
    ],
    [
      { orderBy: 'downloads', system: 'windows,mac', technologies: 'C#,Go', country: 'ES' },
      'Explore most downloaded games using C#, Go developed in Spain',
    ],
    [{ orderBy: 'id', system: 'dos', genres: '1,x', country: 'XX' }, 'Explore games'],
  ])('says what %o finds', (filters, title) => {
    expect(dynamicTitleBuilder(filters, [], 'en')).toBe(title);
  });

  it('takes the names of the loaded genres', () => {
    const genres = [{ id: 3, name: 'Arcade' }];
    // Once a list is there, it alone decides: 26 isn't in it and is left out.
    expect(dynamicTitleBuilder({ genres: '3,26' }, genres, 'en')).toBe('Explore arcade games');
  });
});
