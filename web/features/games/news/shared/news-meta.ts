import { AppConstants } from '@kernel/environment/app-constants';
import type { MetaService } from '@kernel/meta/meta.service';
import type { GameNewsGameInfo } from '@kernel/records/game-new';

/** Tells search engines and link previews about a page of a game's news. */
export function describeNews(
  meta: MetaService,
  { title: game, cover }: Pick<GameNewsGameInfo, 'title' | 'cover'>,
  title: string,
  path: string,
): void {
  meta.updateAll(
    title,
    $localize`:@@games.news.description:Follow and read the latest news and announcements of ${game}:game:`,
    `${AppConstants.BUCKET}/games/${cover}`,
  );
  meta.setCanonicalUrl(path);
}
