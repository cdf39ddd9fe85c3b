/*
 * Fetches the genres from the server and takes the list out of the reply's envelope.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import type { Genre } from '@kernel/records/genre';
import { Observable, map } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class GenresService {
  private readonly http = inject(HttpClient);

  /**
   * Each subscription sends a request of its own; failures reach the subscriber unchanged.
   */
  getGenres(): Observable<readonly Genre[]> {
    return this.http
      .get<{ genres: readonly Genre[] }>(`${environment.SERVER}/api/genres`)
      .pipe(map((reply) => reply.genres));
  }
}
