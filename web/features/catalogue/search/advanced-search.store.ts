/*
 * Joins the list of games and the genres in one store.
 */
import { signalStore } from '@ngrx/signals';
import { withGamesList } from '../games-list/with-games-list';
import { withGenres } from '@kernel/genres/with-genres';

export const AdvancedSearchStore = signalStore(withGamesList(18), withGenres());
