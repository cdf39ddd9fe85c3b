/*
 * Draws the frame around the panel's pages and names the page that is open. Its table of views
 * ties each address to a heading and, where there is one, to the list held by a store. The drafts
 * are provided here, so they survive a change between the panel's pages but not leaving the panel,
 * whereas both stores come from the route.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { Router, RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { showInRow } from '../lists/show-in-row';
import { ReviewStore } from '../reviews/review.store';
import { AdminPage } from './admin-page';
import { AdminPanelStore } from './admin-panel.store';
import { ArticleDraft } from './articles/new-article.component';
import { EventDraft } from './events/event-draft';
import { GameDraft } from './games/new-game.component';

/** The frame of the administrators' panel. Its pages are in English in both builds, but for a few words. */
@Component({
  selector: 'app-admin',
  imports: [RouterLink, RouterLinkActive, RouterOutlet],
  providers: [AdminPage, ArticleDraft, EventDraft, GameDraft],
  styleUrl: './admin.component.css',
  templateUrl: './admin.component.html',
})
export class AdminComponent {
  private readonly store = inject(AdminPanelStore);
  private readonly reviews = inject(ReviewStore);
  private readonly router = inject(Router);

  /**
   * The addresses must match the child routes in full, since `nameView` compares them exactly.
   * Home and Create Event have no `list`.
   */
  protected readonly views = [
    { address: '/_admin', title: 'Home', heading: 'Admin panel' },
    { address: '/_admin/users', title: 'Users', heading: 'Users', list: this.store.users },
    {
      address: '/_admin/articles',
      title: 'Articles',
      heading: 'Articles',
      list: this.store.articles,
    },
    { address: '/_admin/games', title: 'Games', heading: 'Games', list: this.store.games },
    {
      address: '/_admin/pending-games',
      title: 'Pending games',
      heading: 'Pending Games',
      list: this.reviews.pendingGames,
    },
    {
      address: '/_admin/games-reports',
      title: 'Games reports',
      heading: 'Game reports',
      list: this.reviews.gameReports,
    },
    {
      address: '/_admin/user-reports',
      title: 'User reports',
      heading: 'User reports',
      list: this.reviews.userReports,
    },
    { address: '/_admin/events', title: 'Create Event', heading: 'Create Event' },
  ];
  protected readonly heading = signal('');
  /**
   * A template reaches only members of its class, so the imported function becomes one.
   */
  protected readonly showInRow = showInRow;

  constructor() {
    hideFromSearchEngines();
    inject(MetaService).updateTitle('Admin panel');
    // The store is not destroyed with this component, so it has to be told that the panel was
    // left.
    inject(DestroyRef).onDestroy(() => this.store.leavePage());
  }

  /**
   * Query and fragment are cut off before the comparison: `/_admin/users?page=2` becomes
   * `/_admin/users` and gives the heading "Users". An address that is not among the views empties
   * the heading.
   */
  protected nameView(): void {
    const [address] = this.router.url.split(/[?#]/);
    this.heading.set(this.views.find((view) => view.address === address)?.heading ?? '');
  }
}
