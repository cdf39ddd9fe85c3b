import { signalStore } from '@ngrx/signals';
import { withGamesList } from '../games-list/with-games-list';
import { withGenres } from '../games-list/with-genres';

export const AdvancedSearchStore = signalStore(withGamesList(18), withGenres());
