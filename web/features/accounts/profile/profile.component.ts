/*
 * Loads the user named in the address, and from that answer starts the rest: the check for
 * ownership, the page's metadata, the styles and the comments. `ProfileStore` holds the data and
 * is also provided as `COMMENTS_STORE`, so the comments component works on the same instance. The
 * look lives here in two signals, one for the checked styles and one for those being tried out,
 * with `cssEdition` to choose between them. Saving replaces the first and writes it back to the
 * store.
 */
import { DatePipe } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  Renderer2,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucidePalette } from '@ui-kit/icons';
import { GetPersonalDataHandler } from '@backend/account/account.handlers';
import { ProfileAppearanceEditorComponent } from '@features/appearance/index';
import { CommentsComponent } from '@features/comments/index';
import { COMMENTS_STORE } from '@features/comments/store/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';
import type { ProfileGame, ProfileUser } from '@kernel/records/profile';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { PROFILE_SECTIONS, type ProfileSection } from '@kernel/styles/page-sections';
import { writeStyles } from '@kernel/styles/style-text';
import { triggerAnimation } from '@ui-kit/directives/trigger-animation';
import { GameCardsComponent } from '@ui-kit/game-cards/game-cards.component';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { RoleBadgeComponent } from '@ui-kit/role-badge/role-badge.component';
import { ProfileDetailsComponent } from './details/profile-details.component';
import { ProfileLinksComponent } from './links/profile-links.component';
import { ProfileMenuComponent } from './menu/profile-menu.component';
import { GetProfileCommentsHandler, GetUserProfileHandler } from './profile.handlers';
import { ProfileStore } from './profile.store';

/**
 * The declarations of every section; one without a style has an empty object.
 */
type Look = Readonly<Record<ProfileSection, CssDeclarations>>;

/**
 * Gives each section an entry, so reading one never meets undefined. Both signals start from this
 * same object, so a look has to be replaced and not changed in place.
 */
const PLAIN = Object.fromEntries(PROFILE_SECTIONS.map((section) => [section, {}])) as Look;

/** What blinks when the owner turns to a section. */
const BLINKING: Readonly<Record<ProfileSection, string>> = {
  background: '.background',
  profileBackground: '.page',
  userInfo: '.user-info',
  biography: '.biography',
  titles: '.background',
  column: '.column',
  comments: '.background',
};

/** A user's public page, in the style that the user gave it. */
@Component({
  selector: 'app-profile',
  host: { class: 'users-own' },
  imports: [
    CommentsComponent,
    DatePipe,
    GameCardsComponent,
    LoadFailedComponent,
    LucidePalette,
    ProfileAppearanceEditorComponent,
    ProfileDetailsComponent,
    ProfileLinksComponent,
    ProfileMenuComponent,
    ReadablePipe,
    RoleBadgeComponent,
  ],
  providers: [
    ProfileStore,
    { provide: COMMENTS_STORE, useExisting: ProfileStore },
    provideQueryBus([GetUserProfileHandler, GetProfileCommentsHandler, GetPersonalDataHandler]),
  ],
  templateUrl: './profile.component.html',
  styleUrl: './profile.component.css',
})
export class ProfileComponent {
  protected readonly store = inject(ProfileStore);
  private readonly css = inject(CssValidationService);
  private readonly meta = inject(MetaService);
  private readonly renderer = inject(Renderer2);
  private readonly srcset = new SrcsetPipe();
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;

  /** What the address names the user by. */
  private readonly key = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  /** The styles that have passed the check. */
  protected readonly trustedCSS = signal(PLAIN);
  /** The styles that the owner is trying out. */
  protected readonly trustedCSSEdit = signal(PLAIN);
  /** The page shows what is being tried out. */
  protected readonly cssEdition = signal(false);
  /**
   * Undefined until the view holds the editor.
   */
  protected readonly appearanceEditor = viewChild<ProfileAppearanceEditorComponent>('appearance');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const router = inject(Router);
    void this.store.getUserProfile(this.key, {
      onSuccess: ({ user, games }) => {
        // Needs the id from the answer, as the address may hold a name instead. The calls here are
        // not awaited, so a slow check of a style does not hold up the comments.
        void this.store.checkIfPersonalProfile(user.id);
        this.updateMeta(user, games);
        for (const section of PROFILE_SECTIONS) void this.applyStyle(user.style, section);
        void this.store.fetchComments();
      },
      onError: (error) => leaveIfMissing(router, error),
    });
    // The script sits in the document and not in this component's view, so it would outlive the
    // page and describe this user on the next one.
    inject(DestroyRef).onDestroy(() => this.meta.removeJsonLdSchemaScript());
  }

  /** Lets the browser pick the smallest file that will do. */
  protected sizesOf(picture: string, width: number): string {
    // From the largest to the smallest, because the position sets the width: each step halves it.
    // A `width` of 400 gives 400w, 200w and 100w.
    const files = [
      picture,
      this.srcset.transform(picture, 'medium'),
      this.srcset.transform(picture, 'small'),
    ];
    return files.map((file, step) => `${this.pictures}${file} ${width / 2 ** step}w`).join(', ');
  }

  protected openEditCss(): void {
    this.cssEdition.set(true);
    // Counts on a loaded user and a rendered editor, so it must not be called before the profile
    // has arrived.
    this.appearanceEditor()!.open(this.store.user()!);
  }

  protected closeEditCss(): void {
    // Goes back to the look in `trustedCSS`, which is kept apart from the one being tried out.
    this.cssEdition.set(false);
  }

  protected cssEditionTabChange(section: ProfileSection): void {
    triggerAnimation(this.host.querySelector(BLINKING[section]));
  }

  /** Takes over what the owner has saved. */
  protected setAppearance(look: Look): void {
    // Changes the page at once; the store then gets the same look as text, the form in which
    // styles are kept with a user.
    this.trustedCSS.set(look);
    this.store.setStyle(writeStyles(look));
  }

  private async applyStyle(styles: AppearanceStyles, section: ProfileSection): Promise<void> {
    const style = styles[section];
    // Without a style the section stays as it is in `PLAIN`.
    if (!style) return;
    try {
      const declarations = await this.css.getTrustedCSS(style);
      // Builds on the look as it is at this moment. The checks of the sections end in any order,
      // and a copy taken before the wait would undo those that finished first.
      this.trustedCSS.update((look) => ({ ...look, [section]: declarations }));
    } catch {
      // A section whose styles are refused keeps the site's own look.
    }
  }

  /**
   * The addresses use the key from the route, so a page opened as /profile/ana names itself that
   * way. The picture is the stored avatar in full size.
   */
  private updateMeta(user: ProfileUser, games: readonly ProfileGame[]): void {
    const { SERVER } = AppConstants;
    const image = this.pictures + user.avatar;
    this.meta.updateAll(
      $localize`:@@accounts.profile-page.title:${user.nick}:nick: - Profile`,
      user.biography,
      image,
      true,
    );
    this.meta.addProfile(user.nick);
    this.meta.setCanonicalUrl(`profile/${this.key}`);
    // Kept as an object until the end, so that `JSON.stringify` escapes quotes and line breaks in
    // what users have written. Game 5 without a `urlIdentifier` is given as /games/5.
    const person = {
      '@context': 'https://schema.org',
      '@type': 'Person',
      name: user.nick,
      image,
      url: `${SERVER}/profile/${this.key}`,
      description: user.biography,
      contributorTo: games.map(({ title, urlIdentifier, id }) => ({
        '@type': 'CreativeWork',
        name: title,
        url: `${SERVER}/games/${urlIdentifier || id}`,
      })),
    };
    this.meta.setJsonLdSchemaScript(this.renderer, JSON.stringify(person));
  }
}
