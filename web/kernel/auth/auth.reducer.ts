/*
 * Holds the progress of signing in and registering as one slice of the store: an attempt sets
 * `isLoading`, and its outcome clears it, leaving a user, an error message or neither.
 */
import { createFeatureSelector, createReducer, on } from '@ngrx/store';
import {
  loginAction,
  loginFailure,
  loginPending,
  loginSuccess,
  registerAction,
  registerFailure,
  registerSuccess,
} from './auth.actions';
import { LoginResponse } from './jwt.service';

export interface AuthState {
  readonly isLoading: boolean;
  readonly user?: LoginResponse;
  readonly errorMessage?: string;
}

/** Each step replaces the whole state, so that nothing of an earlier attempt stays. */
export const authReducers = {
  auth: createReducer<AuthState>(
    { isLoading: false },
    on(loginAction, registerAction, () => ({ isLoading: true })),
    on(loginSuccess, (_state, { type: _type, ...user }) => ({ user, isLoading: false })),
    on(loginPending, registerSuccess, () => ({ isLoading: false })),
    on(loginFailure, registerFailure, (_state, { message }) => ({
      isLoading: false,
      errorMessage: message,
    })),
  ),
};

/**
 * The name has to equal the key in `authReducers`, or the selector finds no state.
 */
export const selectAuth = createFeatureSelector<AuthState>('auth');
