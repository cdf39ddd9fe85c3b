/*
 * Draws the frame around the moderation pages: the tabs, the outlet for the chosen page and a
 * loader below it. The router tells which tab is active, and a tab that becomes active is scrolled
 * into sight. The loader follows the store's state, which joins the lists of several tabs, so work
 * on a list other than the shown one can make it appear too.
 */
import { Component, inject } from '@angular/core';
import { RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { showInRow } from '../lists/show-in-row';
import { ModerationPanelStore } from './moderation-panel.store';

/** The frame of the moderation panel. Its pages are in English in both builds, but for a few words. */
@Component({
  selector: 'app-mod',
  imports: [LoaderComponent, RouterLink, RouterLinkActive, RouterOutlet],
  styles: `
    nav {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      margin-bottom: var(--space-6);
      padding-bottom: var(--space-4);
      border-bottom: 1px solid var(--color-line);
    }

    @media (max-width: 760px) {
      nav {
        flex-wrap: nowrap;
        /* Room for the ring around a focused tab. */
        margin: calc(-1 * var(--space-2)) calc(-1 * var(--space-4)) var(--space-6);
        padding-top: var(--space-2);
        padding-inline: var(--space-4);
        overflow-x: auto;
        scrollbar-width: none;
      }

      .button {
        flex: none;
      }
    }

    .busy {
      display: grid;
      place-items: center;
      height: var(--space-8);
    }
  `,
  template: `
    <div class="page">
      <h1 class="visually-hidden">Moderation panel</h1>
      <nav aria-label="Moderation">
        @for (tab of tabs; track tab.path) {
          <a
            #link
            class="button button--small"
            routerLinkActive
            ariaCurrentWhenActive="page"
            (isActiveChange)="$event && showInRow(link)"
            [routerLink]="['/moderation', tab.path]"
          >
            {{ tab.title }}
          </a>
        }
      </nav>
      <router-outlet />
      <div class="busy">
        @if (store.state() === 'loading') {
          <qg-loader />
        }
      </div>
    </div>
  `,
})
export class ModComponent {
  protected readonly store = inject(ModerationPanelStore);
  /**
   * A path has to match a child of the moderation route, or its tab leads to the redirect to /404.
   * The loop also tracks the tabs by path, so two may not share one.
   */
  protected readonly tabs = [
    { path: 'pending-games', title: 'Pending Games' },
    { path: 'games-reports', title: 'Games Reports' },
    { path: 'users-reports', title: 'Users Reports' },
    { path: 'jams-reports', title: 'Jams Reports' },
    { path: 'comments-reports', title: 'Comments Reports' },
    { path: 'bugs-reports', title: 'Bugs Reports' },
    { path: 'banned-games', title: 'Banned Games' },
    { path: 'banned-jams', title: 'Banned Jams' },
  ];
  /**
   * A template sees only members of its class, hence this field. The event also fires with false
   * when a tab stops being active, so the template checks it first. In a row 360 wide at the
   * screen's left edge, a tab at 300 scrolls the row by 300 - 120 = 180, as far as it can scroll.
   */
  protected readonly showInRow = showInRow;

  constructor() {
    hideFromSearchEngines();
    // Set once for the frame, as a change of tab doesn't construct it again.
    inject(MetaService).updateTitle('Moderation panel');
  }
}
