/*
 * Loads one game, approved or pending, and shows it with its meta data, its icon and the styles of
 * its developer. The query parameter isPendingGame decides which of the two is fetched, and the
 * game then lives in the store that the page's sections share. Once the personal data has arrived,
 * the editor may reopen forms with unsaved work. Failures go through explain, which moves on to
 * the approved game, leaves the page or shows a toast.
 */
import { Location } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  Renderer2,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideArrowLeft, LucidePalette } from '@ui-kit/icons';
import { GetPersonalDataAboutGameHandler } from '@backend/games/games.handlers';
import { DownloadPendingGameHandler } from '@backend/pending-games/download-pending-game.handler';
import { GameAppearanceEditorComponent } from '@features/appearance/index';
import { CommentsComponent } from '@features/comments/index';
import { COMMENTS_STORE } from '@features/comments/store/index';
import { HtmlGameFrameComponent } from '@features/launcher/index';
import { MatchesDirective } from '@kernel/directives/matches.directive';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { CssDeclarations } from '@kernel/records/appearance';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { GAME_SECTIONS, type GameSection } from '@kernel/styles/page-sections';
import { writeStyles } from '@kernel/styles/style-text';
import { ToastService } from '@kernel/toasts/toast.service';
import { triggerAnimation } from '@ui-kit/directives/trigger-animation';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LatestGameNewsComponent } from '../news/latest/latest-game-news.component';
import { ContestsComponent } from './contests/contests.component';
import { GameDescriptionComponent } from './description/game-description.component';
import { GameDownloadsComponent } from './downloads/game-downloads.component';
import { CoverFormComponent } from './editing/cover-form.component';
import { EditButtonComponent } from './editing/edit-button.component';
import { EditPlaceDirective } from './editing/edit-place.directive';
import { EditableComponent } from './editing/editable.component';
import { GameEditor } from './editing/game-editor';
import {
  GameApprovedError,
  GetGameCommentsHandler,
  GetGameHandler,
  GetPendingGameHandler,
  GetPersonalDataAboutPendingGameHandler,
} from './game-details.handlers';
import type { ShownGame } from './game-details.state';
import { GameDetailsStore } from './game-details.store';
import { GameGalleryComponent } from './gallery/game-gallery.component';
import { GameInfoComponent } from './info/game-info.component';
import { GameRequirementsComponent } from './requirements/game-requirements.component';
import { OwnerDialogsComponent } from './owner/owner-dialogs.component';
import { SideColumnComponent } from './side-column/side-column.component';

type Look = Readonly<Record<GameSection, CssDeclarations>>;

/**
 * Gives every section an empty set of declarations, so a lookup by section finds an object even
 * before any style has been applied.
 */
const PLAIN = Object.fromEntries(GAME_SECTIONS.map((section) => [section, {}])) as Look;
/**
 * These sections are styled only when the game has an HTML file; applyStyles skips them otherwise.
 */
const HTML_SECTIONS: readonly GameSection[] = ['playButton', 'htmlGameBackground'];

/** What blinks when the developer turns to a section; for the others, the requirements. */
const BLINKING: Partial<Record<GameSection, string>> = {
  background: '.background',
  titleBar: '.title-bar',
  containerBackground: '.container',
  description: 'app-game-description',
  downloadButton: 'app-game-downloads',
};

/** The page of one game, in the style that its developer gave it. */
@Component({
  selector: 'app-game-details',
  host: { class: 'users-own' },
  imports: [
    CommentsComponent,
    ContestsComponent,
    CoverFormComponent,
    EditButtonComponent,
    EditPlaceDirective,
    EditableComponent,
    GameAppearanceEditorComponent,
    GameDescriptionComponent,
    GameDownloadsComponent,
    GameGalleryComponent,
    GameInfoComponent,
    GamePicturePipe,
    GameRequirementsComponent,
    HtmlGameFrameComponent,
    LatestGameNewsComponent,
    LoadFailedComponent,
    LucideArrowLeft,
    LucidePalette,
    MatchesDirective,
    OwnerDialogsComponent,
    ReadablePipe,
    SideColumnComponent,
  ],
  providers: [
    GameDetailsStore,
    GameEditor,
    { provide: COMMENTS_STORE, useExisting: GameDetailsStore },
    provideQueryBus([
      GetPersonalDataAboutGameHandler,
      GetGameHandler,
      GetGameCommentsHandler,
      GetPendingGameHandler,
      GetPersonalDataAboutPendingGameHandler,
      DownloadPendingGameHandler,
    ]),
  ],
  templateUrl: './game-details.component.html',
  styleUrl: './game-details.component.css',
})
export class GameDetailsComponent {
  /**
   * Store and editor are provided by this component, so they last as long as the page, and the
   * sections inside it share the same two.
   */
  protected readonly store = inject(GameDetailsStore);
  protected readonly editor = inject(GameEditor);
  private readonly css = inject(CssValidationService);
  private readonly location = inject(Location);
  private readonly meta = inject(MetaService);
  private readonly renderer = inject(Renderer2);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly loginParams = loginParams();
  /** What the address names the game by. */
  private readonly key = this.route.paramMap.get('id') ?? '';
  /** The styles that have passed the check. */
  protected readonly trustedCSS = signal(PLAIN);
  /** The styles that the developer is trying out. */
  protected readonly trustedCSSEdit = signal(PLAIN);
  /** The page shows what is being tried out. */
  protected readonly cssEdition = signal(false);
  protected readonly ownerDialogs = viewChild<OwnerDialogsComponent>('owner');
  protected readonly appearanceEditor = viewChild<GameAppearanceEditorComponent>('appearance');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    this.load();
    // Runs again whenever the game in the store changes, so an icon that was just saved shows at
    // once: its name then carries a new time stamp, which makes another address.
    effect(() => {
      const { id, favicon } = this.store.game() ?? {};
      if (favicon) this.meta.setFavicon(`${AppConstants.BUCKET}/games/${id}/${favicon}`);
    });
    // The icon and the structured data are set outside this component's own view and would outlast
    // it, so they are taken back when the page is left.
    inject(DestroyRef).onDestroy(() => {
      this.meta.removeJsonLdSchemaScript();
      this.meta.resetFavicon();
    });
  }

  protected load(): void {
    const onError = (error: Error) => this.explain(error);
    // Any non-empty value selects the pending game, whatever the text says.
    if (this.route.queryParamMap.get('isPendingGame')) {
      // Only signed-in users may see it; afterwards they come back.
      if (!this.store.isLoggedIn()) return this.askToSignIn();
      void this.store.fetchPendingGame(
        { gameId: this.key },
        {
          onSuccess: (game) => {
            this.updateMeta(game);
            void this.store
              .fetchPersonalPendingDataIfLogged({ gameId: game.id })
              .then(() => this.editor.restore());
          },
          onError,
        },
      );
    } else {
      void this.store.fetchGame(
        { gameId: this.key },
        {
          // The meta data and styles need nothing but the game, so they don't wait for the two
          // requests that follow. Comments and personal data are fetched side by side, and neither
          // holds up the other.
          onSuccess: (game) => {
            this.updateMeta(game);
            this.applyStyles(game);
            void this.store.fetchComments();
            // The editor comes last because restore gives up at once unless the permissions
            // already allow editing.
            void this.store
              .fetchPersonalDataIfLogged({ gameId: game.id })
              .then(() => this.editor.restore());
          },
          onError,
        },
      );
    }
  }

  protected goBack(): void {
    this.location.back();
  }

  /**
   * The editor has to be in the view before this is called: setting cssEdition doesn't render
   * anything by itself until later, and without the editor the call to open would throw.
   */
  protected openEditCss(): void {
    this.cssEdition.set(true);
    scrollTo({ top: 0 });
    this.appearanceEditor()!.open(this.store.game()!);
  }

  protected closeEditCss(): void {
    this.cssEdition.set(false);
  }

  /**
   * Looks only inside this page's element. A section without an entry in BLINKING, such as
   * playButton, makes the requirements blink.
   */
  protected cssEditionTabChange(section: GameSection): void {
    triggerAnimation(this.host.querySelector(BLINKING[section] ?? 'app-game-requirements'));
  }

  /** Takes over what the developer has saved. */
  protected setAppearance(look: Look): void {
    // The declarations are shown as they come, without another pass through getTrustedCSS. The
    // store gets them as text, the form in which applyStyles reads them and in which openEditCss
    // hands the game to the editor again.
    this.trustedCSS.set(look);
    this.store.patchGame({ styles: writeStyles(look) });
  }

  /**
   * The login page takes this page's place in the history, so going back from there doesn't lead
   * straight into the same redirect.
   */
  private askToSignIn(): void {
    void this.router.navigate(['/login'], { queryParams: this.loginParams, replaceUrl: true });
  }

  private explain(error: Error): void {
    // Typed work is moved before the navigation, so that it already lies under the new game when
    // the next page looks for it. If pending game 12 became game 40, its place changes from
    // "fields of pending game 12" to "fields of game 40".
    if (error instanceof GameApprovedError) {
      this.editor.moveTo(error.gameId, this.key);
      void this.router.navigate(['/games', error.gameId], { replaceUrl: true });
    } else if (!leaveIfMissing(this.router, error)) {
      // Shown only when leaveIfMissing hasn't dealt with the error, so a missing game doesn't get
      // a toast from here as well.
      this.toasts.failure(error);
    }
  }

  /**
   * Each section is checked on its own and none waits for another. A section without a style keeps
   * its empty entry from PLAIN.
   */
  private applyStyles({ styles, htmlFile }: ShownGame): void {
    for (const section of GAME_SECTIONS) {
      const style = styles[section];
      if (style && (htmlFile || !HTML_SECTIONS.includes(section))) {
        void this.applyStyle(style, section);
      }
    }
  }

  /**
   * The caller doesn't await this, so a refusal has to be caught here; it then affects one section
   * and the others still get their styles.
   */
  private async applyStyle(style: string, section: GameSection): Promise<void> {
    try {
      const declarations = await this.css.getTrustedCSS(style);
      // The checks may finish in any order, so each adds its section to the look as it is at that
      // moment. Setting a whole look built earlier would drop sections that finished in between.
      this.trustedCSS.update((look) => ({ ...look, [section]: declarations }));
    } catch {
      // A section whose styles are refused keeps the site's own look.
    }
  }

  /**
   * Reads isPendingGame from the store, which has to be settled by the time onSuccess runs. Image,
   * title and description are used both for the page's tags and for the structured data, so the
   * two agree.
   */
  private updateMeta({
    title,
    shortDescription,
    cover,
    genres,
    developer,
    launchDate,
  }: ShownGame): void {
    const { BUCKET, SERVER } = AppConstants;
    // The cover of a game that awaits approval has no address yet.
    const image = this.store.isPendingGame()
      ? `${BUCKET}/media/logo.png`
      : `${BUCKET}/games/${cover}`;
    this.meta.updateAll(
      $localize`:@@games.page.title:${title}:game: by ${developer.name}:developer: - Quorvel Games`,
      shortDescription,
      image,
    );
    // The mark stays in the canonical address because pending games have numbers of their own:
    // games/12 and games/12?isPendingGame=true may be different games.
    const query = this.store.isPendingGame() ? '?isPendingGame=true' : '';
    this.meta.setCanonicalUrl(`games/${this.key}${query}`);
    // Describes the game in the schema.org vocabulary for search engines. The developer's profile
    // is addressed by urlIdentifier, or by id when that is missing or empty.
    const schema = {
      '@context': 'https://schema.org',
      '@type': 'VideoGame',
      name: title,
      description: shortDescription,
      image,
      genre: genres.map(({ name }) => name),
      datePublished: launchDate,
      author: {
        '@type': 'Person',
        name: developer.name,
        url: `${SERVER}/profile/${developer.urlIdentifier || developer.id}`,
      },
    };
    this.meta.setJsonLdSchemaScript(this.renderer, JSON.stringify(schema));
  }
}
