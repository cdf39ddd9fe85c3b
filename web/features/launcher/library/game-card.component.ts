import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideDownload, LucideEllipsis, LucidePlay, LucideRefreshCw } from '@ui-kit/icons';
import { LucideListMinus, LucideListPlus } from '@ui-kit/icons/tool-icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { hasNativeBuild, picture, runsHere, type ShownGame } from './library-game';
import { UserGamesStore } from './user-games.store';

/** A game of the library: its cover, and what can be done with it now. */
@Component({
  selector: 'app-game-card',
  imports: [
    LoaderComponent,
    LucideDownload,
    LucideEllipsis,
    LucideListMinus,
    LucideListPlus,
    LucidePlay,
    LucideRefreshCw,
    RouterLink,
  ],
  templateUrl: './game-card.component.html',
  styleUrl: './game-card.component.css',
  host: { role: 'group', '[attr.aria-label]': 'game().title' },
})
export class GameCardComponent {
  readonly game = input.required<ShownGame>();
  readonly opened = output<void>();

  protected readonly store = inject(UserGamesStore);
  protected readonly cover = computed(() => picture(this.game().cover));
  /** The card is about the native build, unless only the HTML build can be played here. */
  protected readonly isNative = computed(() => {
    const { htmlFile, state } = this.game();
    if (this.store.isOffline() && state.isHtmlInstalled) return state.isInstalled;
    const hasHtml = Boolean(htmlFile) || state.isHtmlInstalled;
    return state.isInstalled || (hasNativeBuild(this.game()) && (this.runsHere() || !hasHtml));
  });
  protected readonly runsHere = computed(() => runsHere(this.game()));

  protected readonly more = computed(
    () => $localize`:@@launcher.card.more:More about ${this.game().title}:title:`,
  );

  /** The build that the card is about. */
  protected readonly build = computed(() => {
    const { isInstalled, isHtmlInstalled, hasUpdate, hasHtmlUpdate } = this.game().state;
    return this.isNative()
      ? { isHtml: false, isInstalled, hasUpdate: isInstalled && hasUpdate }
      : { isHtml: true, isInstalled: isHtmlInstalled, hasUpdate: hasHtmlUpdate };
  });
  /** It is banned; or it can only be played in a page, and there is no connection. */
  protected readonly isWithheld = computed(() => {
    const { htmlFile, macFile } = this.game();
    return !this.isNative() && !this.build().isInstalled && !htmlFile && !macFile;
  });
  /** Also while another game is being installed: it comes next. */
  protected readonly canUpdate = computed(() => {
    const { isInstalling, isPaused, isOnQueue } = this.game().state;
    const isBusy = isInstalling || isPaused || isOnQueue;
    return this.build().hasUpdate && !isBusy && this.store.state() !== 'uninstalling';
  });
}
