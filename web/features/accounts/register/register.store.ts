import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { take } from 'rxjs';
import { registerAction, registerFailure, registerSuccess } from '@kernel/auth/auth.actions';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import type { Hooks } from '@kernel/domain/hooks';

interface RegisterState {
  /** An account is made once: nothing leads back from "success". */
  readonly state: 'idle' | 'loading' | 'success';
  readonly isDesktop: boolean;
}

export const RegisterStore = signalStore(
  withState<RegisterState>(() => ({
    state: 'idle',
    isDesktop: inject(DesktopEnvironmentService).isDesktop,
  })),

  withMethods((store, root = inject(Store), actions = inject(Actions)) => ({
    register(account: Parameters<typeof registerAction>[0], hooks: Hooks<string>): void {
      actions.pipe(ofType(registerSuccess, registerFailure), take(1)).subscribe((outcome) => {
        const isDone = outcome.type === registerSuccess.type;
        patchState(store, { state: isDone ? 'success' : 'idle' });
        if (isDone) hooks.onSuccess();
        else hooks.onError(outcome.message);
      });
      patchState(store, { state: 'loading' });
      root.dispatch(registerAction(account));
    },
  })),
);
