/*
 * Sends a jam's deletion through `run`, which reports the outcome to the caller's hooks.
 */
import { inject } from '@angular/core';
import { DeleteJamUseCase } from '@backend/jams/jams.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { withOneRequest } from '@kernel/requests/with-one-request';
import { signalStore, withMethods } from '@ngrx/signals';

interface Deletion {
  readonly id: number;
  /** Empty for a user without one. */
  readonly password: string;
}

/**
 * The use case is injected as a default parameter, while the store is being created.
 */
export const DeleteJamDialogStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, deletion = inject(DeleteJamUseCase)) => ({
    deleteJam: (input: Deletion, hooks: Hooks) => run(deletion.execute(input), hooks),
  })),
);
