/*
 * Builds a self-contained record of a game: its cover and first image are fetched from the bucket
 * and embedded as data URLs, so drawing them needs no connection. The other fields are copied
 * over, and many that the game lacks become null or an empty list.
 */
import { readAsDataUrl } from '@kernel/browser/read-as-data-url';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Game, LibraryGame } from '@kernel/records/game';
import type { OfflineGameRecord } from './messages';

/** A game's own page knows more of it than the library. */
type KnownGame = LibraryGame &
  Partial<Pick<Game, 'developer' | 'genres' | 'launchDate' | 'requirements' | 'urlIdentifier'>>;

/** What the launcher shows of the game while there is no connection. */
export async function offlineRecordOf(game: KnownGame): Promise<OfflineGameRecord> {
  const pictures = [game.cover, game.images[0]].map((picture) =>
    getBase64ImageFromUrl(`${AppConstants.BUCKET}/games/${picture}`),
  );
  // Both downloads run at once, and the results keep the order of the inputs, cover first. If
  // either promise rejects, so does the whole call, and no partial record comes out.
  const [cover, image] = await Promise.all(pictures);
  return {
    id: game.id,
    title: game.title,
    developer: game.developer?.id,
    cover: cover!,
    date: game.launchDate,
    genres: game.genres ?? [],
    shortDescription: game.shortDescription,
    requirements: game.requirements,
    windowsFile: game.windowsFile ?? null,
    macFile: game.macFile ?? null,
    linuxFile: game.linuxFile ?? null,
    windowsVersion: game.windowsVersion ?? null,
    macVersion: game.macVersion ?? null,
    linuxVersion: game.linuxVersion ?? null,
    images: [image!],
    inAccountSince: new Date(),
    urlIdentifier: game.urlIdentifier ?? null,
    hasUpdate: false,
    isInstalled: false,
  };
}

async function getBase64ImageFromUrl(address: string): Promise<string> {
  return readAsDataUrl(await (await fetch(address)).blob());
}
