/*
 * Opens the jam named in the address and shows it on either tab, with the styles its hosts chose.
 * Two paths lead out of `load`: a jam that the store still holds is shown at once and read again
 * in the background, while a newly read one has its styles checked section by section. The store
 * is provided by the route and outlives this component, so the constructor resets the trial mode
 * and the destroy hook tells the store that the page is left. Permissions, games and winners are
 * asked for only once the jam is in the store, because those calls need its id.
 */
import { DatePipe } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Renderer2,
  afterRenderEffect,
  inject,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { LucideFlag, LucidePalette, LucidePencil, LucideShield, LucideUsers } from '@ui-kit/icons';
import { JamAppearanceEditorComponent } from '@features/appearance/index';
import { DialogReportJam } from '@features/reports/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import type { JamEdition } from '@kernel/records/jam';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { JAM_SECTIONS, type JamSection } from '@kernel/styles/page-sections';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { triggerAnimation } from '@ui-kit/directives/trigger-animation';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { replaceFramePlaceholders } from '@ui-kit/trusted-iframe/frame-placeholders';
import { EditionCardComponent } from './edition-card.component';
import { GameLinksComponent } from './game-links/game-links.component';
import { JamActions } from './jam-actions';
import { JamDetailsStore, type ShownJam } from './jam-details.store';
import { JamStatusAreaComponent } from './status-area/jam-status-area.component';
import { JamSubmissionsComponent } from './submissions/jam-submissions.component';
import { JamWinnersComponent } from './winners/jam-winners.component';

/** The page of one game jam, with its two tabs, in the style that its hosts gave it. */
@Component({
  selector: 'app-jam-details',
  host: { class: 'users-own' },
  imports: [
    DatePipe,
    DialogComponent,
    DialogReportJam,
    EditionCardComponent,
    GameLinksComponent,
    JamAppearanceEditorComponent,
    JamStatusAreaComponent,
    JamSubmissionsComponent,
    JamWinnersComponent,
    LoadFailedComponent,
    LucideFlag,
    LucidePalette,
    LucidePencil,
    LucideShield,
    LucideUsers,
    RouterLink,
    TooltipDirective,
  ],
  providers: [JamActions],
  templateUrl: './jam-details.component.html',
  styleUrl: './jam-details.component.css',
})
export class JamDetailsComponent {
  protected readonly store = inject(JamDetailsStore);
  private readonly css = inject(CssValidationService);
  private readonly meta = inject(MetaService);
  private readonly renderer = inject(Renderer2);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute).snapshot;

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly yetToBeDefined = $localize`:@@jams.date.none:[yet to be defined]`;
  protected readonly url = this.route.paramMap.get('url') ?? '';
  /**
   * A missing parameter gives null, which becomes undefined here.
   */
  protected readonly lateSubmissionCode =
    this.route.queryParamMap.get('lateSubmissionCode') ?? undefined;
  /**
   * Both tabs use this same component, so the path of the matched route tells them apart.
   */
  protected readonly isOnSubmissions = this.route.routeConfig?.path === 'submissions';

  private readonly description = viewChild<ElementRef<HTMLElement>>('description');
  private readonly report = viewChild<DialogComponent>('report');
  protected readonly openReport = dialogOpener(this.report);
  protected readonly appearanceEditor = viewChild<JamAppearanceEditorComponent>('appearance');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    // The store may still be in trial mode from an earlier visit; left on, `look` would show the
    // trial styles and `refresh` would do nothing.
    this.store.setCssEdition(false);
    this.load();
    // Taken while the constructor runs, since `inject` needs an injection context and the effect
    // runs later.
    const application = inject(EnvironmentInjector);
    // Runs after rendering, when the placeholders are in the DOM. The bare read of `jam` is a
    // dependency: the element stays the same when only the HTML inside it changes, so without that
    // read new placeholders would not be replaced.
    afterRenderEffect(() => {
      // Hosts may change the description while it is shown.
      this.store.jam();
      const description = this.description()?.nativeElement;
      if (description) replaceFramePlaceholders(description, application);
    });
    inject(DestroyRef).onDestroy(() => {
      this.store.leavePage();
      this.meta.removeJsonLdSchemaScript();
    });
  }

  /**
   * For a held jam `onSuccess` runs synchronously, before `getJam` returns. Its styles need no new
   * check here, because the store still has the sections accepted earlier.
   */
  protected load(): void {
    void this.store.getJam(this.url, {
      onSuccess: ({ jam, isCached }) => {
        void this.store.checkJamPermissions();
        this.updateMeta(jam);
        if (this.isOnSubmissions) void this.store.getSubmissions();
        else this.loadWinners(jam);
        if (isCached) this.lookAgain(jam);
        else this.applyStyles(jam);
      },
      onError: (error) => leaveIfMissing(this.router, error),
    });
  }

  /**
   * Both assertions need a rendered editor and a loaded jam. From the first line on, `look`
   * follows the trial styles and `refresh` is held back.
   */
  protected openEditCss(): void {
    this.store.setCssEdition(true);
    scrollTo({ top: 0 });
    this.appearanceEditor()!.open(this.store.jam()!);
  }

  /** Points out what the section styles. */
  protected cssEditionTabChange(section: JamSection): void {
    // Sections without an entry fall back to `.background`; `contentBackground`, for example,
    // points to `.card`.
    const styled = { contentBackground: '.card', selectionContainer: '.selection' };
    triggerAnimation(
      this.host.querySelector(styled[section as keyof typeof styled] ?? '.background'),
    );
  }

  protected editionOf({ editionOf }: ShownJam): JamEdition | undefined {
    // The truth test comes first because `typeof null` is also "object".
    return editionOf && typeof editionOf === 'object' ? editionOf : undefined;
  }

  /** Its hosts may have changed, finished or deleted it since it was loaded. */
  private lookAgain(before: ShownJam): void {
    // Asks by id, because the address may be the very thing that has changed.
    void this.store.readJam(`${before.id}`, {
      onSuccess: (jam) => {
        // If "ice" has become "fire", a visitor on the second tab goes to /jams/fire/submissions.
        // Replacing the history entry keeps the back button from returning to the old address.
        if (jam.url !== this.url) {
          const tab = this.isOnSubmissions ? ['submissions'] : [];
          void this.router.navigate(['/jams', jam.url, ...tab], { replaceUrl: true });
        } else {
          this.updateMeta(jam);
          // Winners of a jam that was already finished were requested by `load`; this catches one
          // that has finished since.
          if (!before.finished) this.loadWinners(jam);
        }
      },
      onError: (error) => leaveIfMissing(this.router, error),
    });
  }

  private loadWinners({ finished, votingType }: ShownJam): void {
    // The tab is tested here as well, because `lookAgain` calls this on both tabs.
    const hasWinners = !this.isOnSubmissions && finished && votingType !== 'none';
    if (hasWinners) void this.store.getWinners();
  }

  private applyStyles({ id, styles }: ShownJam): void {
    // Each section is checked on its own, so a slow or refused one holds up none of the others.
    for (const section of JAM_SECTIONS) {
      const style = styles?.[section];
      if (style) void this.applyStyle(id, style, section);
    }
  }

  private async applyStyle(jamId: number, style: string, section: JamSection): Promise<void> {
    try {
      const declarations = await this.css.getTrustedCSS(style);
      // The check waits for pictures; another jam may have been opened meanwhile.
      if (this.store.jam()?.id === jamId) this.store.styleSection(section, declarations);
    } catch {
      // A section whose styles are refused keeps the site's own look.
    }
  }

  private updateMeta({ name, description, icon, url, startDate, endDate }: ShownJam): void {
    const image = `${this.bucket}/jams/${icon}`;
    const title = this.isOnSubmissions ? `${name} - submissions` : name;
    this.meta.updateAll(title, description, image, true);
    // Both tabs name the same canonical address, without "submissions", so search engines can
    // treat them as one page.
    this.meta.setCanonicalUrl(`jams/${url}`);
    // `JSON.stringify` leaves out undefined fields, so a date that is null disappears from the
    // schema instead of being written as null.
    const schema = {
      '@context': 'https://schema.org',
      '@type': 'Event',
      name,
      image,
      url: `${AppConstants.SERVER}/jams/${url}`,
      description: description.replace(/[\r\n]/g, ''),
      startDate: startDate ?? undefined,
      endDate: endDate ?? undefined,
    };
    this.meta.setJsonLdSchemaScript(this.renderer, JSON.stringify(schema));
  }
}
