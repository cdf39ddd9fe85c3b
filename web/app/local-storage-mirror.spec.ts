/*
 * Wraps the mirror around a reducer that returns the same three slices whatever it is given, so
 * the outcome depends on the action's type and the storage alone.
 */
import { INIT } from '@ngrx/store';
import { localStorageMirror } from './local-storage-mirror';

describe('localStorageMirror', () => {
  const slices = {
    auth: { isLoading: false, user: { status: 'authorized', access_token: 'secret' } },
    genres: { isLoading: false },
    desktop: { state: 'idle' },
  };
  const reduce = localStorageMirror(localStorage)(() => slices);

  afterEach(() => localStorage.clear());

  it('writes two slices after every action but the first, without the token', () => {
    reduce(undefined, { type: INIT });
    expect({ ...localStorage }).toEqual({});
    reduce(slices, { type: 'any' });
    expect({ ...localStorage }).toEqual({
      auth: '{"isLoading":false,"user":{"status":"authorized"}}',
      genres: '{"isLoading":false}',
    });
  });

  it('goes on when the storage is full', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('quota exceeded');
    });
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    expect(reduce(slices, { type: 'any' })).toBe(slices);
    // One for auth and one for genres: a failed write neither stops the next slice nor changes the
    // state that is returned.
    expect(warn).toHaveBeenCalledTimes(2);
  });
});
