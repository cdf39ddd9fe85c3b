import type { Services } from '../frame/services.ts';
import type { Game } from './game.ts';
import type { PendingGame } from './pending-game.ts';

/**
 * Removes what the storage holds of a game that is no more, once nobody is at its builds: they would
 * leave what they put there.
 */
export async function removeGameFiles(
  { pictures, builds }: Services,
  { id, cover, images }: Pick<Game, 'id' | 'cover' | 'images'>,
): Promise<void> {
  for (const picture of [cover, ...(JSON.parse(images) as string[])]) {
    await pictures.remove('games', picture);
  }
  const folders = [`/games/${id}`, `/games/html/${id}`];
  await builds.changes.take(`games/${id}`, () =>
    builds.remove(...folders, ...folders.map((path) => `/updates${path}`), `/game-news/${id}`),
  );
}

/** The same for one that waited for approval. Whoever is approving it still needs its files. */
export const removePendingGameFiles = (
  { pictures, builds }: Services,
  { id, cover, images }: PendingGame,
): Promise<void> =>
  builds.changes.take(`pending-games/${id}`, async () => {
    for (const picture of [cover, ...(JSON.parse(images) as string[])]) {
      await pictures.remove('pending-games', picture);
    }
    const folders = [`/pending-games/${id}`, `/pending-games-html/${id}`];
    await builds.remove(...folders, ...folders.map((path) => `/updates${path}`));
  });
