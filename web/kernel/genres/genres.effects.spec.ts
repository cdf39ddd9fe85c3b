/*
 * Runs the genre effects, reducer and service against a real store and a fake network, so that a
 * dispatched action travels through to a request and its reply back into the state.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@kernel/environment/environment';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { GenresEffects } from './genres.effects';
import { genresReducers, loadGenres, selectGenres } from './genres.reducer';

describe('genres', () => {
  it('are loaded once, and again only after a failure', () => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(genresReducers),
        provideEffects(GenresEffects),
      ],
    });
    const store = TestBed.inject(Store);
    const network = TestBed.inject(HttpTestingController);
    const genres = store.selectSignal(selectGenres);
    const url = `${environment.SERVER}/api/genres`;

    store.dispatch(loadGenres());
    // The reply arrives within `flush`, so the state can be read right after it.
    network.expectOne(url).flush('', { status: 500, statusText: 'Broken' });
    expect(genres()).toBeUndefined();

    store.dispatch(loadGenres());
    network.expectOne(url).flush({ genres: [{ id: 16, name: 'Action' }] });
    // With the list in the state, this action must end before the network.
    store.dispatch(loadGenres());
    network.expectNone(url);
    expect(genres()).toEqual([{ id: 16, name: 'Action' }]);
  });
});
