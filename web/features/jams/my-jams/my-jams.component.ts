/*
 * Shows the user's jams from a store of its own, which begins to load as soon as the page is
 * created. The load is not awaited, so the first rendering can meet the empty lists that the store
 * starts with. MetaService is injected in the constructor, where injection is possible, and handed
 * on to the method that sets the title, description and canonical address.
 */
import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { GetMyJamsHandler } from '@backend/jams/jams.handlers';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { JamCardComponent } from '../jam-card/jam-card.component';
import { MyJamsStore } from './my-jams.store';

/** The jams that the signed-in user takes part in or hosts. */
@Component({
  selector: 'qg-my-jams',
  imports: [JamCardComponent, LoadFailedComponent, RouterLink],
  providers: [MyJamsStore, provideQueryBus([GetMyJamsHandler])],
  templateUrl: './my-jams.component.html',
  styleUrl: './my-jams.component.css',
})
export class MyJamsComponent {
  protected readonly store = inject(MyJamsStore);
  /**
   * One fixed instant for the whole life of the page; it does not tick.
   */
  protected readonly now = signal(new Date()).asReadonly();

  constructor() {
    void this.store.getMyJams();
    this.updateMeta(inject(MetaService));
  }

  private updateMeta(meta: MetaService): void {
    const title = $localize`:@@jams.my.title:My jams`;
    meta.updateAll(
      `${title} - Quorvel Games`,
      $localize`:@@jams.my.description:Find the jams you participate or host`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    meta.setCanonicalUrl('my-jams');
  }
}
