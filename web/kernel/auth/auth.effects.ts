/*
 * Turns login and registration actions into calls to JwtService and their results back into
 * actions for the store. Failures become actions too, with a message ready to show. Nothing here
 * keeps the token; that is left to the service and the reducer.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { EMPTY, Observable, catchError, exhaustMap, map, of, switchMap } from 'rxjs';
import {
  loginAction,
  loginFailure,
  loginPending,
  loginSuccess,
  registerAction,
  registerFailure,
  registerSuccess,
} from './auth.actions';
import { TROUBLE, failureReason } from '../toasts/failure-reason';
import { JwtService, LoginResponse } from './jwt.service';

/**
 * Maps a successful reply to its action. An unknown status completes without one, which still
 * frees exhaustMap for the next login.
 */
function outcomeOf(reply: LoginResponse): Observable<Action> {
  switch (reply.status) {
    case 'authorized':
      return of(loginSuccess(reply));
    case 'pending-2fa':
      return of(loginPending({ status: reply.status }));
    default:
      return EMPTY;
  }
}

/**
 * Falls back to TROUBLE when failureReason yields null or undefined.
 */
const messageOf = (failure: unknown): string => failureReason(failure) ?? TROUBLE;

@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly jwt = inject(JwtService);

  /**
   * exhaustMap ignores further logins while one is running. catchError sits inside the inner pipe:
   * on the outer one, the first failure would replace the action stream and later logins would go
   * unheard.
   */
  readonly userLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loginAction),
      exhaustMap(({ email, password, twoFactorCode }) =>
        this.jwt.login(email, password, twoFactorCode).pipe(
          switchMap(outcomeOf),
          catchError((failure) => of(loginFailure({ message: messageOf(failure) }))),
        ),
      ),
    ),
  );

  /**
   * Built like userLogin$, except that the reply's body is dropped: completion of the request is
   * all that counts.
   */
  readonly register$ = createEffect(() =>
    this.actions$.pipe(
      ofType(registerAction),
      exhaustMap(({ email, nick, password }) =>
        this.jwt.register(email, nick, password).pipe(
          map(() => registerSuccess({ status: 'ok' })),
          catchError((failure) => of(registerFailure({ message: messageOf(failure) }))),
        ),
      ),
    ),
  );
}
