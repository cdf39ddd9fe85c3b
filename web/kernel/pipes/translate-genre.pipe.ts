import { Pipe, type PipeTransform } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';

/** The labels of a genre, or of several joined by commas. */
@Pipe({ name: 'translateGenre' })
export class TranslateGenrePipe implements PipeTransform {
  transform(genres: string, locale: string): string {
    const language = locale.startsWith('es') ? 'es' : 'en';
    return genres
      .split(',')
      .map((genre) => AppConstants.GENRES[genre]?.[language] ?? genre)
      .join(', ');
  }
}
