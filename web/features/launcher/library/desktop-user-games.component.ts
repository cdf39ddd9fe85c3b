/*
 * Sets up the library page and provides the store that it shares with its game cards, along with
 * the query handler and use case for loading games. The store therefore lives and ends with the
 * page. Choosing a game's settings puts its id into that store and opens one panel, which serves
 * the whole library.
 */
import { Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideGamepad2, LucideSearch, LucideWifiOff, LucideX } from '@ui-kit/icons';
import { GetUserGamesUseCase } from '@backend/games/get-user-games.use-case';
import { MetaService } from '@kernel/meta/meta.service';
import { CallbackPipe } from '@kernel/pipes/callback.pipe';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { TellsFailureDirective } from '@ui-kit/load-failed/tells-failure.directive';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { GameCardComponent } from './game-card.component';
import { GamePanelComponent } from './game-panel.component';
import { GetUserGamesGamesHandler } from './get-user-games.handler';
import type { ShownGame } from './library-game';
import { UserGamesStore } from './user-games.store';

/** The launcher's first page: the player's games, ready to install, update and play. */
@Component({
  selector: 'app-desktop-user-games',
  imports: [
    CallbackPipe,
    GameCardComponent,
    GamePanelComponent,
    LoaderComponent,
    LucideGamepad2,
    LucideSearch,
    LucideWifiOff,
    LucideX,
    RouterLink,
    TellsFailureDirective,
  ],
  providers: [provideQueryBus([GetUserGamesGamesHandler]), GetUserGamesUseCase, UserGamesStore],
  templateUrl: './desktop-user-games.component.html',
  styleUrl: './desktop-user-games.component.css',
  host: { class: 'page' },
})
export class DesktopUserGamesComponent {
  protected readonly store = inject(UserGamesStore);
  protected readonly search = signal('');
  protected readonly isOpen = signal(false);

  /**
   * Exists only after the first rendering, and reading it earlier throws. The element needs the
   * `popover` attribute for the calls below to work.
   */
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  constructor() {
    inject(MetaService).updateTitle(
      $localize`:@@launcher.library.pageTitle:My games - Quorvel Games`,
    );
  }

  /**
   * The game is selected first, so that the panel is about the right one. It must be shown before
   * it gets the focus, as a hidden button cannot take it; without a button the focus stays where
   * it was.
   */
  openSettings({ id }: ShownGame): void {
    this.store.selectGame(id);
    const panel = this.panel().nativeElement;
    panel.showPopover();
    panel.querySelector('button')?.focus();
  }

  closeSettings(): void {
    // Closes the panel only; the game stays selected in the store.
    this.panel().nativeElement.hidePopover();
  }
}
