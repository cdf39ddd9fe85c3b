import { computed, inject } from '@angular/core';
import { signalStoreFeature, withComputed, withHooks } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { loadGenres, selectGenres } from './genres.reducer';

/** Store feature of pages that offer genres. */
export const withGenres = () =>
  signalStoreFeature(
    withComputed((_store, root = inject(Store)) => {
      const loaded = root.selectSignal(selectGenres);
      return { genres: computed(() => loaded() ?? []) };
    }),
    withHooks({
      onInit(_store, root = inject(Store)) {
        root.dispatch(loadGenres());
      },
    }),
  );
