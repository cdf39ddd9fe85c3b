/*
 * Runs the page of one event: it loads the event, its games and the visitor's rights, then applies
 * the hosts' styles and describes the page to search engines. The address word from the route
 * identifies the event in all three reads. Data lives in EventDetailsStore; the component keeps
 * just the search text and the state of the style editor. Styles arrive as text, are checked
 * section by section, and reach the page through look, which switches to the trial version while a
 * host is editing.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Renderer2,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideGlobe, LucidePalette, LucidePencil, LucideShield } from '@ui-kit/icons';
import {
  GetEventGamesHandler,
  GetEventHandler,
  GetPersonalDataAboutEventHandler,
} from '@backend/events/events.handlers';
import { EventAppearanceEditorComponent } from '@features/appearance/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { plainLine } from '@kernel/meta/plain-text';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { ShownEvent } from '@kernel/records/event';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { readableLook } from '@kernel/styles/readable-text';
import { isGone } from '@kernel/toasts/failure-reason';
import { IsVisibleDirective } from '@ui-kit/directives/is-visible.directive';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';
import { triggerAnimation } from '@ui-kit/directives/trigger-animation';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { pageNumber } from '@ui-kit/pager/page-number';
import { SearchBoxComponent } from '@ui-kit/search-box/search-box.component';
import { replaceFramePlaceholders } from '@ui-kit/trusted-iframe/frame-placeholders';
import { withoutTypedFrames } from '@ui-kit/trusted-iframe/process-description';
import { MOVED_EVENTS } from '../shared/moved-events';
import { EventDetailsStore, type EventLook, PLAIN } from './event-details.store';
import { EventGameCardComponent } from './event-game-card.component';
import { toSite } from '@kernel/forms/to-site';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { EVENT_SECTIONS, type EventSection } from '@kernel/styles/page-sections';

/** What each section of the styles is shown on. */
const STYLED: Readonly<Record<EventSection, string>> = {
  background: '.background',
  developersBackground: '.developers',
  developers: '.developer',
  gamesBackground: '.games',
  games: 'app-event-game-card article',
  search: 'qg-search-box .input',
  buttons: '.turn .button',
  description: '.description',
};

/** The page of one event, in the style that its hosts gave it. */
@Component({
  selector: 'app-event-details',
  host: { class: 'users-own' },
  imports: [
    SearchBoxComponent,
    ClearOfToastsDirective,
    EventAppearanceEditorComponent,
    EventGameCardComponent,
    IsVisibleDirective,
    LoadFailedComponent,
    LucideGlobe,
    LucidePalette,
    LucidePencil,
    LucideShield,
    OutsideLinkDirective,
    RouterLink,
    SrcsetPipe,
  ],
  providers: [
    EventDetailsStore,
    provideQueryBus([GetEventGamesHandler, GetEventHandler, GetPersonalDataAboutEventHandler]),
  ],
  templateUrl: './event-details.component.html',
  styleUrl: './event-details.component.css',
})
export class EventDetailsComponent {
  protected readonly store = inject(EventDetailsStore);
  private readonly application = inject(EnvironmentInjector);
  private readonly css = inject(CssValidationService);
  private readonly meta = inject(MetaService);
  private readonly moved = inject(MOVED_EVENTS);
  private readonly renderer = inject(Renderer2);
  private readonly router = inject(Router);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly url = inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '';
  /**
   * The indexes 0 to 11, as many as the store's withPages(12) is given.
   */
  protected readonly places = Array.from({ length: 12 }, (_, index) => index);
  protected readonly searchInput = signal('');

  /**
   * Undefined while the template does not render the editor.
   */
  protected readonly appearanceEditor = viewChild<EventAppearanceEditorComponent>('appearance');
  /** The page shows what a host is trying out. */
  protected readonly cssEdition = signal(false);
  protected readonly trustedCSSEdit = signal<EventLook>(PLAIN);
  /**
   * Trial styles stay out of the store, so ending the edition brings back whatever the store
   * holds.
   */
  protected readonly look = computed(() =>
    readableLook(this.cssEdition() ? this.trustedCSSEdit() : this.store.trustedCSS()),
  );
  /** Moderators have their own ways into the event. */
  protected readonly isManager = computed(
    () => this.store.permissions.isHost() || this.store.permissions.role() === 'ADMIN',
  );
  /**
   * An entry without an address becomes an empty list, which flatMap drops: an event with just a
   * web link yields the one entry Web. Before the event is loaded, all three links are undefined.
   */
  protected readonly links = computed(() => {
    const { instagramLink, twitterLink, webLink } = this.store.event() ?? {};
    return [
      { name: 'Instagram', icon: 'instagram', address: toSite(instagramLink) },
      { name: 'X', icon: 'x', address: toSite(twitterLink) },
      { name: 'Web', icon: undefined, address: toSite(webLink) },
    ].flatMap(({ address, ...link }) => (address ? { ...link, address } : []));
  });

  constructor() {
    this.load();
    // The script is added through MetaService and not by the template, so it would outlive the
    // component if it were not removed here. The call to inject works because the constructor is
    // still running.
    inject(DestroyRef).onDestroy(() => this.meta.removeJsonLdSchemaScript());
  }

  /**
   * The three reads start together and none waits for another, so games may be there before the
   * event, or rights after it.
   */
  protected load(): void {
    void this.store.getEvent(this.url, {
      onSuccess: (event) => {
        this.updateMeta(event);
        for (const section of EVENT_SECTIONS) {
          // By now the store has reset all sections to PLAIN, so one without a style needs no
          // work. Each of the others is checked on its own, and a refusal does not hold back the
          // rest.
          const style = event.styles[section];
          if (style) void this.applyStyle(style, section);
        }
      },
      onError: (error) => {
        // The new address is looked up just for an event that is gone. Any other error, or a gone
        // event without an entry, goes to leaveIfMissing.
        const url = isGone(error) && this.moved.get(this.url);
        // Replacing the entry in the history keeps the back button from returning to the old
        // address.
        if (url) void this.router.navigate(['/events', url], { replaceUrl: true });
        else leaveIfMissing(this.router, error);
      },
    });
    void this.store.checkEventPermissions(this.url);
    void this.store.getGames(this.url);
  }

  protected getGamesPage(wanted: number): void {
    const page = pageNumber(wanted, this.store.maxPages());
    // No usable page number: the open page stays and nothing is requested.
    if (page === undefined) return;
    // Has to come before getGames, which is given no page and relies on the paging kept in the
    // store.
    this.store.setPage(page);
    void this.store.getGames(this.url);
  }

  /** Like every list that turns its pages, it leads to its start. */
  protected turnTo(page: number): void {
    this.getGamesPage(page);
    // Does not wait for the games to arrive. Without a games section nothing scrolls.
    this.host.querySelector('.games')?.scrollIntoView({ block: 'start' });
  }

  protected setSearchValue(): void {
    // Set before the request, because getGames reads the filters from the store when it builds its
    // query.
    this.store.setTitleFilter(this.searchInput());
    // What is searched for may well have no page as late as the one that is open.
    this.getGamesPage(1);
  }

  protected openEditCss(): void {
    const event = this.store.event();
    const editor = this.appearanceEditor();
    // Checked before cssEdition is set, so the page does not switch to trial styles without an
    // editor to open.
    if (!event || !editor) return;
    this.cssEdition.set(true);
    editor.open(event);
  }

  protected closeEditCss(): void {
    this.cssEdition.set(false);
  }

  /** Points out what the section styles. */
  protected cssEditionTabChange(section: EventSection): void {
    // Finds the first match alone, so of several game cards one is pointed out. The result is null
    // when the section is not on the page.
    triggerAnimation(this.host.querySelector(STYLED[section]));
  }

  protected embedFrames(description: HTMLElement): void {
    replaceFramePlaceholders(description, this.application);
  }

  /**
   * Runs on its own for each section, so the styles may land in any order; styleSection changes
   * one section at a time and allows for that.
   */
  private async applyStyle(style: string, section: EventSection): Promise<void> {
    try {
      this.store.styleSection(section, await this.css.getTrustedCSS(style));
    } catch {
      // A section whose styles are refused keeps the site's own look.
    }
  }

  private updateMeta({ id, icon, name, description, startDate, endDate }: ShownEvent): void {
    // An event 12 with the icon a.png gives the path /events/12/a.png in the bucket.
    const image = `${this.bucket}/events/${id}/${icon}`;
    // Frames are taken out before the text is flattened, and the same line serves both the meta
    // tags and the schema.
    const text = plainLine(withoutTypedFrames(description));
    this.meta.updateAll(name, text, image, true);
    this.meta.setCanonicalUrl(`events/${this.url}`);
    // Missing dates become undefined because JSON.stringify leaves such keys out, whereas null
    // would be written into the schema.
    const schema = {
      '@context': 'https://schema.org',
      '@type': 'Event',
      name,
      image,
      url: `${AppConstants.SERVER}/events/${this.url}`,
      description: text,
      startDate: startDate ?? undefined,
      endDate: endDate ?? undefined,
    };
    this.meta.setJsonLdSchemaScript(this.renderer, JSON.stringify(schema));
  }
}
