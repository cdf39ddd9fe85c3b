/*
 * Frames the moderation tabs of a jam: it loads the jam named in the address, sets the page title
 * and hides the page from search engines. Each tab is a route of its own, so a change of tab makes
 * this component anew and asks for the jam again. The store is provided further up, on the parent
 * route, and is shared by those instances.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterLink, RouterLinkActive } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { HostedSubmissionsComponent } from './hosted-submissions.component';
import { JamEmailComponent } from './jam-email.component';
import { JamModerationStore } from './jam-moderation.store';
import { JamUsersComponent } from './jam-users.component';

/** Where the hosts of a jam look after its people and games. */
@Component({
  selector: 'qg-jam-moderation',
  imports: [
    HostedSubmissionsComponent,
    JamEmailComponent,
    JamUsersComponent,
    LoadFailedComponent,
    RouterLink,
    RouterLinkActive,
  ],
  host: { class: 'page' },
  templateUrl: './jam-moderation.component.html',
  styleUrl: './jam-moderation.component.css',
})
export class JamModerationComponent {
  protected readonly store = inject(JamModerationStore);
  protected readonly bucket = AppConstants.BUCKET;
  /**
   * Set in the constructor, before the jam is asked for by it.
   */
  protected readonly url: string;
  /** The last part of the address; the address without one has no content but the tabs. */
  protected readonly tab = inject(ActivatedRoute).snapshot.routeConfig?.path;

  constructor() {
    const router = inject(Router);
    const meta = inject(MetaService);
    this.url = inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '';
    hideFromSearchEngines();
    // Runs on a change of tab too, not just when the host leaves the moderation pages.
    inject(DestroyRef).onDestroy(() => this.store.leavePage());
    void this.store.getJam(this.url, {
      onSuccess: ({ name }) =>
        meta.updateTitle(
          $localize`:@@jam-hosting.mod.title:Moderation panel for ${name}:INTERPOLATION:`,
        ),
      // Hands the failure on together with the router, so that a missing jam can lead away from
      // here.
      onError: (failure) => leaveIfMissing(router, failure),
    });
  }
}
