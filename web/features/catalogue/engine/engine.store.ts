/*
 * State of the engine page: games, 20 a page, and genres.
 */
import { signalStore } from '@ngrx/signals';
import { withGamesList } from '../games-list/with-games-list';
import { withGenres } from '@kernel/genres/with-genres';

export const EngineStore = signalStore(withGamesList(20), withGenres());
