import {
  Component,
  ElementRef,
  effect,
  inject,
  output,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink, RouterLinkActive } from '@angular/router';
import {
  LucideCompass,
  LucideGamepad2,
  LucideHouse,
  LucideMenu,
  LucideMonitor,
  LucideSearch,
  LucideUpload,
} from '@ui-kit/icons';
import { Subject, debounceTime } from 'rxjs';
import { MatchesDirective } from '@kernel/directives/matches.directive';
import { environment } from '@kernel/environment/environment';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { RippleDirective } from '@ui-kit/directives/ripple.directive';
import { ExplorePanelComponent } from './explore-panel.component';
import { MenuSearchStore } from './menu-search.store';

const SEARCH_MIN_LENGTH = 3;
const ENTER_MIN_LENGTH = 2;

/** The navigation bar under the header, with the search that finds games while you type. */
@Component({
  selector: 'app-menu',
  imports: [
    ExplorePanelComponent,
    LoaderComponent,
    LucideCompass,
    LucideGamepad2,
    LucideHouse,
    LucideMenu,
    LucideMonitor,
    LucideSearch,
    LucideUpload,
    MatchesDirective,
    MenuComponent,
    RippleDirective,
    RouterLink,
    RouterLinkActive,
    SrcsetPipe,
  ],
  providers: [MenuSearchStore],
  templateUrl: './main-menu.component.html',
  styleUrl: './main-menu.component.css',
  host: { '[class.fixed]': 'store.isDesktop' },
})
export class MainMenuComponent {
  /** Asks the frame to open or close the drawer. */
  readonly drawer = output<void>();

  private readonly router = inject(Router);
  protected readonly store = inject(MenuSearchStore);
  protected readonly bucket = environment.BUCKET_ENDPOINT;

  protected readonly typed = new Subject<string>();
  /** What stands in the search box, once the visitor pauses. */
  private readonly committedText = toSignal(this.typed.pipe(debounceTime(250)), {
    initialValue: '',
  });
  /** Index of the result chosen with the arrow keys. */
  readonly selectedGame = signal<number | undefined>(undefined);

  private readonly cards = viewChildren<ElementRef<HTMLElement>>('card');

  /** Whether the last press in the explore panel has led on. */
  protected readonly hasChosen = signal(false);

  constructor() {
    effect(() => {
      const text = this.committedText();
      if (text.length < SEARCH_MIN_LENGTH) return;
      untracked(() =>
        this.store.searchGames(text, { onSuccess: () => this.selectedGame.set(undefined) }),
      );
    });
    // Few windows have room for all of them.
    effect(() => {
      const card = this.cards()[this.selectedGame() ?? -1];
      card?.nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }

  toggle(): void {
    this.drawer.emit();
  }

  searchGames(): void {
    if (this.committedText().length < SEARCH_MIN_LENGTH) this.store.resetResults();
  }

  selectNext(): void {
    const last = this.store.searchResults().length - 1;
    if (last < 0) return;
    this.selectedGame.update((selected) =>
      selected === undefined ? 0 : Math.min(selected + 1, last),
    );
  }

  selectPrevious(): void {
    this.selectedGame.update((selected) => selected && selected - 1);
  }

  /** What stands in the box counts, also for those who type and press Enter without a pause. */
  doAdvancedSearch(title: string): void {
    if (title.length < ENTER_MIN_LENGTH) return;

    const selected = this.store.searchResults()[this.selectedGame() ?? -1];
    // The loader hides what was found for an earlier text.
    if (selected && this.store.state() !== 'loading') {
      void this.router.navigate(['/games', selected.id]);
    } else {
      const queryParams = { order: 'desc', orderBy: 'launchDate', title };
      void this.router.navigate(['/games'], { queryParams });
    }
  }

  truncate(text: string): string {
    return text.length > 200 ? `${text.slice(0, 199)}...` : text;
  }
}
