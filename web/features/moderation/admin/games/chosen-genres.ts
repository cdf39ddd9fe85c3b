import type { Genre } from '@kernel/records/genre';

/** The ticked genres, in the order of the list. */
export function chosenGenres(genres: readonly Genre[], ids: readonly number[]) {
  const chosen = genres.filter(({ id }) => ids.includes(id));
  return { ids: chosen.map(({ id }) => id), names: chosen.map(({ name }) => name) };
}
