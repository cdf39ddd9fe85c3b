import { HttpErrorResponse } from '@angular/common/http';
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
import { JwtService, LoginResponse } from './jwt.service';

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

/** The back end's own words, or the failure's where no answer came. */
function messageOf(failure: HttpErrorResponse): string {
  return failure.error?.message ?? failure.message;
}

@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly jwt = inject(JwtService);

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
