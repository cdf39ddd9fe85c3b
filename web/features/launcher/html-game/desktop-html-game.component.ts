/*
 * Two lookups start side by side when the page is made: the launcher is asked for an installed
 * copy, the server for the game's data. Their results meet in the store, and the address, picture
 * and title are derived from it, so either may come first. A failed request leads away from the
 * page, to the launcher's stored data or to a notice with a retry.
 */
import { Location } from '@angular/common';
import { Component, computed, effect, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideArrowLeft } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { picture } from '../library/library-game';
import { DesktopHtmlGameStore } from './desktop-html-game.store';
import { GetUserGameHandler } from './get-user-game.handler';
import { HtmlGamePlayerComponent } from './html-game-player.component';

/** Plays an HTML game in the whole launcher window: the installed copy, or else the platform's. */
@Component({
  selector: 'qg-desktop-html-game',
  imports: [HtmlGamePlayerComponent, LoadFailedComponent, LucideArrowLeft, TooltipDirective],
  providers: [provideQueryBus([GetUserGameHandler]), DesktopHtmlGameStore],
  host: { class: 'html-game-background' },
  styleUrl: './desktop-html-game.component.css',
  template: `
    <button
      type="button"
      class="button button--icon"
      tooltip="Go back"
      i18n-tooltip="@@launcher.game.back"
      aria-label="Go back"
      (click)="goBack()"
    >
      <svg lucideArrowLeft [size]="20"></svg>
    </button>

    @if (hasFailed()) {
      <qg-load-failed (retry)="load()" />
    } @else {
      <app-html-game-player
        [address]="address()"
        [isPlaying]="store.state() === 'playing'"
        [resolution]="store.game()?.htmlResolution"
        [style.--picture]="backdrop()"
        (played)="incrementPlays()"
      >
        <h1 [innerHTML]="store.game()?.title"></h1>
      </app-html-game-player>
    }
  `,
})
export class DesktopHtmlGameComponent {
  protected readonly store = inject(DesktopHtmlGameStore);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  /**
   * Read once from the snapshot: a later change of the route's id would not reach this instance.
   * An id that is no number becomes NaN.
   */
  private readonly gameId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));

  /** There is neither a copy on this computer nor a way to the platform's. */
  protected readonly hasFailed = signal(false);

  /**
   * While a copy is believed installed, this stays undefined until the launcher tells its path, so
   * the platform's copy does not start in between. If no path comes, `isInstalled` turns false and
   * game 42 gets `games/html/42/data/index.html` in the bucket, as soon as its data is there.
   */
  protected readonly address = computed(() => {
    if (this.store.isInstalled()) return this.store.gamePath();
    const game = this.store.game();
    return game && `${AppConstants.BUCKET}/games/html/${game.id}/data/index.html`;
  });

  protected readonly backdrop = computed(() => {
    const image = this.store.game()?.images[0];
    return image && `url("${picture(image)}")`;
  });

  constructor() {
    const meta = inject(MetaService);
    effect(() => {
      const game = this.store.game();
      if (game) meta.updateTitle(`${game.title} - Quorvel Games`);
    });
    // Sets `isInstalled` before its first await, so the flag is already there when the request
    // below succeeds or fails.
    void this.store.checkIfInstalled(this.gameId);
    this.load();
  }

  /**
   * Also the retry of the notice. Clearing the flag first brings the player back; the check for an
   * installed copy is not repeated.
   */
  protected load(): void {
    this.hasFailed.set(false);
    void this.store.getUserGame(this.gameId, {
      onSuccess: () => undefined,
      // Without a connection the installed copy can be played all the same.
      onError: (error) => {
        if (leaveIfMissing(this.router, error)) return;
        // The stored data gives the title, picture and resolution; the address comes from
        // `gamePath` alone.
        if (this.store.isInstalled()) void this.store.getStoredGame(this.gameId);
        else this.hasFailed.set(true);
      },
    });
  }

  goBack(): void {
    this.location.back();
  }

  /**
   * The state changes first, so the game does not wait for its play to be counted. A failed count
   * is only logged.
   */
  incrementPlays(): void {
    this.store.setStatePlaying();
    void this.store.incrementPlays(
      { gameId: this.gameId },
      { onError: (error) => console.error(error) },
    );
  }
}
