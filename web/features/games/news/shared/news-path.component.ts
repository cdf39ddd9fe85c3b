/*
 * Draws the breadcrumb trail above a page of a game's news. The trail starts at the list of games,
 * goes on to the game and ends at the page itself. Without a `post` the news list is the last,
 * unlinked crumb; with one, that crumb becomes a link and the post's title closes the trail.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { GameNewsGameInfo } from '@kernel/records/game-new';

/** Where a page of a game's news stands on the site, with the way back. */
@Component({
  selector: 'app-news-path',
  imports: [RouterLink],
  styles: `
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-1) var(--space-2);
      margin: 0 0 var(--space-5);
      color: var(--color-text-faint);
      font-size: var(--text-sm);
    }

    li {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    li:not(:last-child)::after {
      content: '<' / '';
      margin-left: var(--space-2);
    }

    a:not(:hover) {
      color: var(--color-text-soft);
      text-decoration: none;
    }
  `,
  template: `
    @let page = ['/games', game().urlIdentifier || game().id];
    <nav aria-label="Breadcrumbs" i18n-aria-label="@@games.news.path">
      <ul class="plain-list">
        <li><a routerLink="/games">Games</a></li>
        <li>
          <a [routerLink]="game().id ? page : null">{{ game().title }}</a>
        </li>
        @if (post()) {
          <li>
            <a [routerLink]="[...page, 'news']" i18n="@@games.news.crumb">News and announcements</a>
          </li>
          <li aria-current="page">{{ post() }}</li>
        } @else {
          <li aria-current="page" i18n="@@games.news.crumb">News and announcements</li>
        }
      </ul>
    </nav>
  `,
})
export class NewsPathComponent {
  /**
   * Links use `urlIdentifier` if it is set and the id otherwise, so a game with id 5 and no
   * identifier leads to /games/5. While the id is 0 the title gets `null` as its target, which
   * leaves it as text without a link.
   */
  readonly game = input.required<GameNewsGameInfo>();
  /** Title of the post that the page shows, if it shows one. */
  readonly post = input<string | undefined>();
}
