import { Action, ActionReducer, INIT } from '@ngrx/store';

const MIRRORED = ['auth', 'genres'];

/** The sign-in token has one copy, which signing out removes. */
const withoutToken = (key: string, value: unknown) => (key === 'access_token' ? undefined : value);

/** Writes these slices to local storage after every action; nothing reads them back. */
export const localStorageMirror =
  (storage: Storage | undefined) =>
  <State extends object>(reducer: ActionReducer<State>): ActionReducer<State> =>
  (state, action: Action) => {
    const next = reducer(state, action);
    if (action.type === INIT || !storage) return next;
    for (const [key, slice] of Object.entries(next)) {
      if (!MIRRORED.includes(key)) continue;
      try {
        storage.setItem(key, JSON.stringify(slice, withoutToken));
      } catch (failure) {
        console.warn(`The state "${key}" was not written to local storage.`, failure);
      }
    }
    return next;
  };
