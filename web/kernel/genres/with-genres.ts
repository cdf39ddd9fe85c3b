import { computed, inject } from '@angular/core';
import { signalStoreFeature, withComputed, withHooks } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { loadGenres, selectGenres } from './genres.reducer';

/** Store feature of pages that offer genres, to all visitors or to those who need them. */
export const withGenres = (areNeeded = () => true) =>
  signalStoreFeature(
    withComputed((_store, root = inject(Store)) => {
      const loaded = root.selectSignal(selectGenres);
      return { genres: computed(() => loaded() ?? []) };
    }),
    withHooks({
      onInit(_store, root = inject(Store)) {
        if (areNeeded()) root.dispatch(loadGenres());
      },
    }),
  );
