/*
 * Turns the inputs of a game's page into what the player needs: an address, a picture, a size and
 * styles. Its own store holds whether the game has been started; a click on Play sets that, which
 * also brings up the line of help below the frame. Whether the game is pending runs through all of
 * this: it changes the folder, the handling of the picture, the link offered for help and whether
 * the play is counted.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { signalStore } from '@ngrx/signals';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { type Look, readableLook } from '@kernel/styles/readable-text';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { HtmlGamePlayerComponent } from './html-game-player.component';
import { withPlays } from './with-plays';

/**
 * Provided by the component, so two frames do not share their state: starting one leaves the other
 * at its Play button.
 */
const HtmlGameFrameStore = signalStore(withPlays());

/** Plays a game's HTML build inside the game's page, in the looks that its developer gave it. */
@Component({
  selector: 'qg-html-game-frame',
  imports: [GamePicturePipe, HtmlGamePlayerComponent, RouterLink],
  providers: [HtmlGameFrameStore],
  template: `
    @let picture = gameImage() | gamePicture: 'medium' : isPendingGame();

    @if (gameImage()) {
      <!-- Browsers find the picture of a background late: this way they ask for it at once. -->
      <img hidden alt="" fetchpriority="high" [src]="picture" />
    }
    <!-- Styles of the developer come after the picture, so that they win over it. -->
    <app-html-game-player
      [style.--picture]="'url(&quot;' + picture + '&quot;)'"
      [style]="styles()['htmlGameBackground']"
      [address]="address()"
      [isPlaying]="store.state() === 'playing'"
      [resolution]="gameResolution()"
      [playButtonStyles]="styles()['playButton']"
      (played)="incrementPlays()"
    />

    @if (store.state() === 'playing') {
      <p>
        <ng-container i18n="@@launcher.game.problems"
          >Do you have problems with this game?</ng-container
        >
        @if (isDesktop && !isPendingGame()) {
          <a [routerLink]="['/html-game-desktop', gameId()]" i18n="@@launcher.game.source"
            >Try to init it using the source window</a
          >
        } @else {
          <a [href]="address()" i18n="@@launcher.game.source"
            >Try to init it using the source window</a
          >
        }
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    app-html-game-player {
      background:
        radial-gradient(transparent, #0d0d0f 75%),
        var(--picture) center / 100% no-repeat;
    }

    p {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--space-1) var(--space-2);
      margin: var(--space-3) 0 0;
      font-size: var(--text-sm);
    }
  `,
})
export class HtmlGameFrameComponent {
  readonly gameId = input.required<number>();
  /** The large one; of a game that awaits approval the picture itself, as Base64 text. */
  readonly gameImage = input.required<string>();
  /**
   * Such as "800x600". Null, undefined and an empty text all mean that the game takes the whole
   * width.
   */
  readonly gameResolution = input<string | null>();
  /** The page's appearance is being edited. */
  readonly cssEdition = input.required<boolean>();
  readonly isPendingGame = input.required<boolean>();
  readonly trustedCSS = input.required<Look<string>>();
  readonly trustedCSSEdit = input.required<Look<string>>();

  protected readonly store = inject(HtmlGameFrameStore);
  /**
   * In the launcher the help link opens a published game in the launcher's own page. Pending games
   * keep the plain address there too, since that page looks for published games by number.
   */
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  /**
   * One look or the other, never a mixture: a part missing from the edited look is not filled in
   * from `trustedCSS`.
   */
  protected readonly styles = computed(() =>
    readableLook(this.cssEdition() ? this.trustedCSSEdit() : this.trustedCSS()),
  );
  /**
   * Game 7 is at `games/html/7/data/index.html` once published, and at
   * `pending-games-html/7/data/index.html` before. The number alone does not tell the two apart.
   */
  protected readonly address = computed(() => {
    const folder = this.isPendingGame() ? 'pending-games-html' : 'games/html';
    return `${AppConstants.BUCKET}/${folder}/${this.gameId()}/data/index.html`;
  });

  /**
   * The state is set before the check below, so a pending game starts as well.
   */
  incrementPlays(): void {
    this.store.setStatePlaying();
    // Published games have numbers of their own: one of them would get the play.
    if (this.isPendingGame()) return;
    // Not awaited: the game is already starting, and a failed count is only logged.
    void this.store.incrementPlays(
      { gameId: this.gameId() },
      { onError: (error) => console.error(error) },
    );
  }
}
