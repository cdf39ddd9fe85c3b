import { AppConstants } from '@kernel/environment/app-constants';
import type { Genre } from '@kernel/records/genre';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

/** The choice of no genre in particular. */
export const ALL_GENRES = 'no';

/** The entries of a dropdown with all genres; their values are ids. */
export function genreOptions(
  genres: readonly Genre[],
  locale: string,
): readonly DropdownOption<string>[] {
  const language = locale.startsWith('es') ? 'es' : 'en';
  return [
    { label: AppConstants.GENRES['all']![language], value: ALL_GENRES },
    ...genres.map(({ id, name }) => ({
      label: AppConstants.GENRES[name]?.[language] ?? name,
      value: String(id),
    })),
  ];
}
