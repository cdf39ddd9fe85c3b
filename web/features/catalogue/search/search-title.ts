/*
 * Builds the title of a search out of its filters. Each filter becomes a phrase or an empty text,
 * one translated sentence puts the phrases in their places, and the spare blanks go at the end.
 * Values that aren't known, as an address may hold, are left out.
 */
import { AppConstants } from '@kernel/environment/app-constants';
import { COUNTRIES } from '@kernel/environment/countries';
import type { Genre } from '@kernel/records/genre';
import { type SearchFilters, valuesOf } from './search-filters';

/**
 * A map finds nothing for a word like 'constructor', where a plain object would give what it
 * inherits.
 */
const ORDERS = new Map(
  Object.entries({
    launchDate: $localize`:@@catalogue.search.title.launchDate:most recent`,
    score: $localize`:@@catalogue.search.title.score:top rated`,
    downloads: $localize`:@@catalogue.search.title.downloads:most downloaded`,
  }),
);

/**
 * Keyed by one system: several, as in 'windows,mac', match nothing and the title names none.
 */
const PLATFORMS = new Map(
  Object.entries({
    windows: 'Windows',
    mac: 'Mac',
    linux: 'Linux',
    html: 'HTML5',
  }),
);

/** The names of the genres 16, 17 and so on, for titles that are built before the list arrives. */
const GENRES_FROM_16 = Object.keys(AppConstants.GENRES).filter((name) => name !== 'all');

/**
 * Without a list, '26' takes the name at index 10. An id below 16 or one that is no number gives
 * undefined.
 */
const genreName = (id: string, genres: readonly Genre[]) =>
  genres.length
    ? genres.find((genre) => String(genre.id) === id)?.name
    : GENRES_FROM_16[Number(id) - 16];

function genreLabels(ids: string | undefined, genres: readonly Genre[], locale: string): string {
  const language = locale.startsWith('es') ? 'es' : 'en';
  // An id without a name becomes an empty array, which `flatMap` drops, so no stray comma remains.
  return valuesOf(ids)
    .flatMap((id) => AppConstants.GENRES[genreName(id, genres) ?? '']?.[language] ?? [])
    .join(', ')
    .toLowerCase();
}

/** Says in a sentence what the search finds. */
export function dynamicTitleBuilder(
  filters: SearchFilters,
  genres: readonly Genre[],
  locale: string,
): string {
  const order = ORDERS.get(filters.orderBy ?? '') ?? '';
  const platform = PLATFORMS.get(filters.system ?? '') ?? '';
  const labels = genreLabels(filters.genres, genres, locale);
  // Empty labels stay empty here, so a translation's own words never stand without a genre.
  const genrePart = labels && $localize`:@@catalogue.search.title.genres:${labels}:genres:`;
  const engine =
    filters.engine &&
    $localize`:@@catalogue.search.title.engine:made with ${filters.engine}:engine:`;
  const tools = valuesOf(filters.technologies).join(', ');
  const technologies =
    tools && $localize`:@@catalogue.search.title.technologies:using ${tools}:technologies:`;
  const country = COUNTRIES.find(({ code }) => code === filters.country)?.name;
  const origin =
    country && $localize`:@@catalogue.search.title.country:developed in ${country}:country:`;
  const title = $localize`:@@catalogue.search.title:Explore ${order}:order: ${platform}:platform: ${genrePart}:genres: games ${engine ?? ''}:engine: ${technologies}:technologies: ${origin ?? ''}:country:`;
  // Missing parts leave their blanks.
  return title.replace(/\s+/g, ' ').trim();
}
