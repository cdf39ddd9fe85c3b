/*
 * Turns a `loadGenres` action into a request and the outcome into a success or failure action,
 * which the reducer stores; what is stored decides in turn whether the next `loadGenres` sends
 * anything.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, exhaustMap, filter, map, of } from 'rxjs';
import { loadGenres, loadGenresFailure, loadGenresSuccess, selectGenres } from './genres.reducer';
import { GenresService } from './genres.service';

@Injectable()
export class GenresEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly genresService = inject(GenresService);

  /**
   * An empty list counts as loaded, since only an absent one passes the filter. `exhaustMap` drops
   * actions that come while a request is running. The failure is caught inside it: caught further
   * out, it would complete the stream, and later actions would go unheard.
   */
  readonly getGenres$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loadGenres),
      concatLatestFrom(() => this.store.select(selectGenres)),
      filter(([, loaded]) => !loaded),
      exhaustMap(() =>
        this.genresService.getGenres().pipe(
          map((genres) => loadGenresSuccess({ genres })),
          catchError((failure: HttpErrorResponse) =>
            of(loadGenresFailure({ message: failure.message })),
          ),
        ),
      ),
    ),
  );
}
