/*
 * Sets up tests of the news and tutorial pages of a game. `open` visits an address with just these
 * three routes and binds the service ports to their HTTP implementations, and `answerPermissions`
 * then supplies what the server says about the visitor. The sample game and post serve as shared
 * records.
 */
import { HttpGameNewsService } from '@backend/game-news/http-game-news.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { Pages } from '@backend/testing/pages';
import { GameNewsService } from '@kernel/ports/game-news.service';
import { GamesService } from '@kernel/ports/games.service';
import { GameNewsComponent } from '../news/list/game-news.component';
import { GameNewDetailsComponent } from '../news/post/game-new-details.component';
import { GameCodeAndTutorialsComponent } from '../tutorials/game-code-and-tutorials.component';

export const gameInfo = { id: 5, title: 'Comet', cover: 'c-large.webp', images: [] };
/**
 * The cast on `cover` widens its type, so a copy of this record may also carry a file name.
 */
export const post = {
  id: 12,
  title: 'Version 2',
  body: '<p>Out now</p>',
  url: 'version-2',
  cover: null as string | null,
  publishDate: '2026-01-02',
};

/** The pages below that of a game. */
export class GamePages extends Pages {
  static async open(address: string, isLoggedIn = true): Promise<GamePages> {
    const pages = new GamePages();
    const routes = [
      { path: 'games/:id/news', component: GameNewsComponent },
      { path: 'games/:gameId/news/:gameNewId', component: GameNewDetailsComponent },
      { path: 'games/:id/code-and-tutorials', component: GameCodeAndTutorialsComponent },
    ];
    // `useExisting` makes each port an alias of the HTTP service, so both tokens give the same
    // instance.
    const providers = [
      { provide: GameNewsService, useExisting: HttpGameNewsService },
      { provide: GamesService, useExisting: HttpGamesService },
    ];
    await pages.visit(address, routes, providers, isLoggedIn);
    return pages;
  }

  /** Says that the visitor is the game's developer, or who else. */
  async answerPermissions(
    visitor: object = { role: 'USER', isDeveloper: true },
    game: number | string = gameInfo.id,
  ): Promise<void> {
    // Fields of `visitor` override the defaults before them. An argument replaces the default
    // visitor entirely: passing only `hasGame: true` leaves `role` and `isDeveloper` out of the
    // answer.
    const data = { userId: 7, hasGame: false, vote: '', ...visitor };
    await this.answer(`games/${game}/personal-data-about-game`, data);
  }
}
