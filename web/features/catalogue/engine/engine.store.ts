import { signalStore } from '@ngrx/signals';
import { withGamesList } from '../games-list/with-games-list';
import { withGenres } from '../games-list/with-genres';

export const EngineStore = signalStore(withGamesList(20), withGenres());
