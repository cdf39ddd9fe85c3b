/*
 * Lets tests run the catalogue's stores against the real HTTP services, with Angular's testing
 * backend in place of the network. A test provides `provideCatalogueServer`, sets off a request,
 * and awaits `answer` with the path and a body, for instance one built with `game`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { vi } from 'vitest';
import { HttpArticlesService } from '@backend/articles/http-articles.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { genresReducers } from '@kernel/genres/genres.reducer';
import { ArticlesService } from '@kernel/ports/articles.service';
import { GamesService } from '@kernel/ports/games.service';

/** What the catalogue's stores need to send requests that a test answers. */
export const provideCatalogueServer = () => [
  provideHttpClient(),
  provideHttpClientTesting(),
  provideStore(genresReducers),
  { provide: ArticlesService, useExisting: HttpArticlesService },
  { provide: GamesService, useExisting: HttpGamesService },
];

/** Waits for the request and answers it. */
export async function answer(path: string, body: object, status = 200): Promise<void> {
  const network = TestBed.inject(HttpTestingController);
  // `expectOne` throws while there is no matching request, or more than one, and `waitFor` tries
  // again until it passes or time runs out. The path has to include the query. Angular demands a
  // status text with any status but 200.
  await vi.waitFor(() =>
    network
      .expectOne(`${AppConstants.SERVER}/api/${path}`)
      .flush(body, { status, statusText: `${status}` }),
  );
}

/** A game as the server lists it. */
export const game = (id: number, changes: object = {}) => ({
  id,
  title: `Game ${id}`,
  images: [],
  genres: [],
  requirements: '{}',
  score: { positive: 0, negative: 0 },
  developer: { id: 1, name: 'Ana' },
  ...changes,
});
