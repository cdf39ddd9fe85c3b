/*
 * Keeps the genre list with its loading and error state. `loadGenres` only marks the state as
 * loading; an effect sends the request and answers with success or failure.
 */
import type { Genre } from '@kernel/records/genre';
import {
  createAction,
  createFeatureSelector,
  createReducer,
  createSelector,
  on,
  props,
} from '@ngrx/store';

/** Asks for the list; it is fetched once for the life of the page. */
export const loadGenres = createAction('[Genres] GET');
export const loadGenresSuccess = createAction(
  '[Genres] GET success',
  props<{ genres: readonly Genre[] }>(),
);
export const loadGenresFailure = createAction('[Genres] GET failure', props<{ message: string }>());

export interface GenresState {
  /** Absent until loaded. */
  readonly genres?: readonly Genre[];
  readonly isLoading: boolean;
  readonly errorMessage?: string;
}

/**
 * The key must equal the name given to `createFeatureSelector`. Success and failure replace the
 * whole state: a success clears an old error, and a failure leaves no list, which lets the next
 * `loadGenres` fetch again.
 */
export const genresReducers = {
  genres: createReducer<GenresState>(
    { isLoading: false },
    on(loadGenres, (state) => ({ ...state, isLoading: true })),
    on(loadGenresSuccess, (_state, { genres }) => ({ genres, isLoading: false })),
    on(loadGenresFailure, (_state, { message }) => ({ isLoading: false, errorMessage: message })),
  ),
};

const selectState = createFeatureSelector<GenresState>('genres');

export const selectGenres = createSelector(selectState, (state) => state.genres);
/**
 * A retry keeps the old message until its reply, hence the look at `isLoading`, which hides the
 * failure meanwhile.
 */
export const selectHaveGenresFailed = createSelector(
  selectState,
  ({ isLoading, errorMessage }) => !isLoading && errorMessage !== undefined,
);
