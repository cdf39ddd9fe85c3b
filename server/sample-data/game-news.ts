import type { Pictures } from '../data/pictures.ts';
import { NEWS_COVER, newsFolder } from '../resources/game-news.ts';
import { paint } from './game-files.ts';
import type { SampleGame } from './sample-game.ts';

/** Paints the covers of a game's posts; answers with their names, in the order of the posts. */
export function addNewsCovers(
  game: SampleGame,
  id: number,
  pictures: Pictures,
): Promise<(string | null)[]> {
  return Promise.all(
    (game.news ?? []).map(async ({ moment }) =>
      moment ? pictures.save(newsFolder(id), await paint(game, moment), NEWS_COVER) : null,
    ),
  );
}
