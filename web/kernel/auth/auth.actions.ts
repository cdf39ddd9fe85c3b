/*
 * Defines the messages that carry sign-in and registration through the store: one action starts
 * each request and others announce how it ended.
 */
import { createAction, props } from '@ngrx/store';
import { LoginResponse } from './jwt.service';

export const loginAction = createAction(
  '[Auth] Login',
  props<{ email: string; password: string; twoFactorCode?: string }>(),
);
/**
 * Carries the whole reply, access token included, unlike loginPending, which passes on the status
 * alone.
 */
export const loginSuccess = createAction('[Auth] Login success', props<LoginResponse>());
/** The account wants a two-factor code too. */
export const loginPending = createAction(
  '[Auth] Login pending',
  props<{ status: 'pending-2fa' }>(),
);
/**
 * The message is ready to show: the effects derive it from the failure before dispatching.
 */
export const loginFailure = createAction('[Auth] Login failure', props<{ message: string }>());

export const registerAction = createAction(
  '[Auth] Register',
  props<{ email: string; nick: string; password: string }>(),
);
export const registerSuccess = createAction('[Auth] Register success', props<{ status: 'ok' }>());
export const registerFailure = createAction(
  '[Auth] Register failure',
  props<{ message: string }>(),
);
