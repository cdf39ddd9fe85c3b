/*
 * Shows the list of events with a search box and a pager. Opening, searching and turning a page
 * end in the same fetch, which copies the search text into the store and then asks for the page
 * set there. The store is provided here, so its page and filter last as long as this component.
 */
import { Component, inject, signal } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { SearchBoxComponent } from '@ui-kit/search-box/search-box.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { EventCardComponent } from './event-card.component';
import { EventsStore } from './events.store';

/** All events, the present ones first. */
@Component({
  selector: 'app-events',
  imports: [SearchBoxComponent, EventCardComponent, LoadFailedComponent, PagerComponent],
  providers: [EventsStore],
  templateUrl: './events.component.html',
  styleUrl: './events.component.css',
})
export class EventsComponent {
  protected readonly store = inject(EventsStore);

  /**
   * The numbers 0 to 8, as many as the store has events to a page.
   */
  protected readonly places = Array.from({ length: 9 }, (_, index) => index);
  protected readonly searchControl = signal('');

  constructor() {
    this.fetchEvents();
    this.updateMeta(inject(MetaService));
  }

  /** What is searched for may well have no page as late as the one that is open. */
  protected search(): void {
    this.getPage(1);
  }

  protected getPage(page: number): void {
    this.store.setPage(page);
    this.fetchEvents();
  }

  private fetchEvents(): void {
    // Must come before the request, which reads the filter from the store. An empty text becomes
    // undefined, so no title is asked for.
    this.store.setFilters({ title: this.searchControl() || undefined });
    void this.store.getJams();
  }

  private updateMeta(meta: MetaService): void {
    const title = $localize`:@@events.list.pageTitle:Explore indie game events`;
    meta.updateAll(
      `${title} - Quorvel Games`,
      $localize`:@@events.list.pageDescription:Find indie game events from around the world and support local indie games and showcases!`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    meta.setCanonicalUrl('events');
  }
}
