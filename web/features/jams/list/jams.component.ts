/*
 * Keeps the filters of the jams page in signals, copies them into JamsListStore and has that store
 * load what the page shows. On creation it asks for four things side by side: the filtered list,
 * the dates for the chart, the user's own jams and the jams that start soon. None of these calls
 * is awaited, so the page can render before the answers are there. Later loads of the list go
 * through fetchJams, also after a change of page. The store and the query bus are provided by the
 * component, so they live and end with it.
 */
import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { GetMyJamsHandler } from '@backend/jams/jams.handlers';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { JamsFilters } from '@kernel/ports/jams.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { DropdownComponent, type DropdownOption } from '@ui-kit/dropdown/dropdown.component';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { SearchBoxComponent } from '@ui-kit/search-box/search-box.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { JamCardComponent } from '../jam-card/jam-card.component';
import { JamsChartComponent } from './chart/jams-chart.component';
import { GetJamsDatesHandler } from './get-jams-dates.handler';
import { JamsListStore } from './jams-list.store';

type Interval = NonNullable<JamsFilters['startInterval']>;
/**
 * 'any' means that voting does not matter; fetchJams turns the other two into true and false.
 */
type Voting = 'any' | 'yes' | 'no';

/** The way into game jams. */
@Component({
  selector: 'app-jams',
  imports: [
    SearchBoxComponent,
    ChipInputComponent,
    DropdownComponent,
    JamCardComponent,
    JamsChartComponent,
    LoadFailedComponent,
    PagerComponent,
    RouterLink,
    SrcsetPipe,
  ],
  providers: [JamsListStore, provideQueryBus([GetJamsDatesHandler, GetMyJamsHandler])],
  templateUrl: './jams.component.html',
  styleUrls: ['../../../ui-kit/coloured-card/own-colours.css', './jams.component.css'],
})
export class JamsComponent {
  protected readonly store = inject(JamsListStore);

  protected readonly loginParams = loginParams();
  protected readonly bucket = AppConstants.BUCKET;
  /**
   * Taken once when the page is created and never moved on, so whatever is compared with it sees
   * the same instant.
   */
  protected readonly now = signal(new Date()).asReadonly();
  protected readonly places = Array.from({ length: 9 }, (_, index) => index);

  /**
   * These signals hold what is chosen at the moment. Changing one loads nothing by itself; it
   * counts from the next fetchJams on.
   */
  protected readonly searchControl = signal('');
  protected readonly intervalDropdown = signal<Interval>('any');
  protected readonly votingsDropdown = signal<Voting>('any');
  protected readonly tags = signal<readonly string[]>([]);

  /**
   * The values go into the filters unchanged, so they have to be ones that startInterval of
   * JamsFilters allows. Only the labels are translated.
   */
  protected readonly intervalDropdownData: readonly DropdownOption<Interval>[] = [
    { label: $localize`:@@jams.interval.any:Start date`, value: 'any' },
    { label: $localize`:@@jams.interval.today:Today`, value: 'today' },
    { label: $localize`:@@jams.interval.week:This week`, value: 'this week' },
    { label: $localize`:@@jams.interval.next:Next week`, value: 'next week' },
    { label: $localize`:@@jams.interval.month:This month`, value: 'this month' },
  ];
  protected readonly votingsDropdownData: readonly DropdownOption<Voting>[] = [
    { label: $localize`:@@jams.voting.any:Voting type`, value: 'any' },
    { label: $localize`:@@jams.voting.yes:With voting`, value: 'yes' },
    { label: $localize`:@@jams.voting.no:Without voting`, value: 'no' },
  ];

  constructor() {
    // The signals still have their first values here, so the first list is asked for with the
    // interval 'any' and no name, voting or tags.
    this.fetchJams();
    void this.store.getJamsDatesChart();
    void this.store.getMyJams();
    void this.store.getStartingSoonJams();
    this.updateMeta(inject(MetaService));
  }

  /**
   * Filters that are not in use become undefined. With an empty search, the voting 'no' and the
   * tags 2d and puzzle, the store gets no name, hasVotings false and the tags as the JSON text
   * ["2d","puzzle"]. The filters have to be set before getJams, which takes no arguments and so
   * depends on what the store holds.
   */
  protected fetchJams(): void {
    const tags = this.tags();
    const voting = this.votingsDropdown();
    this.store.setFilters({
      name: this.searchControl() || undefined,
      startInterval: this.intervalDropdown(),
      hasVotings: voting === 'any' ? undefined : voting === 'yes',
      tags: tags.length ? JSON.stringify(tags) : undefined,
    });
    void this.store.getJams();
  }

  /**
   * The page is set first because fetchJams ends by starting the load. The filters are handed over
   * again too, so choices made since the last load take effect with the new page.
   */
  protected getPage(page: number): void {
    this.store.setPage(page);
    this.fetchJams();
  }

  private updateMeta(meta: MetaService): void {
    const title = $localize`:@@jams.list.title:Explore game jams`;
    meta.updateAll(
      `${title} - Quorvel Games`,
      $localize`:@@jams.list.description:Find, host and participate in game jams from around the world and show your talent!`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    meta.setCanonicalUrl('jams');
  }
}
