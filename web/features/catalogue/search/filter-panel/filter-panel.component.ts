/*
 * Turns the boxes and fields of the panel into partial sets of filters. The filters in force come
 * in through `filters`, and a change goes out through `changed`, for the holder of the search to
 * merge and hand back. Until then `newest` keeps what has been reported, and the boxes for systems
 * and genres build on it. The two text fields are read straight from the DOM when `applyTexts` is
 * called.
 */
import {
  Component,
  type ElementRef,
  LOCALE_ID,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import {
  LucideApple,
  LucideArrowDownWideNarrow,
  LucideArrowUpNarrowWide,
  LucideClock,
  LucideDynamicIcon,
  LucideGlobe,
  LucideGrid2x2,
  LucideRotateCcw,
  LucideTerminal,
} from '@ui-kit/icons';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import type { Genre } from '@kernel/records/genre';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import {
  countriesDropdownData,
  engineDropdownData,
  intervalDropdownData,
  orders,
  teamSizes,
} from '../filter-choices';
import { type SearchFilters, valuesOf } from '../search-filters';

/** In the order in which addresses name them, which people keep and share. */
const SYSTEMS = ['windows', 'linux', 'mac', 'html'];

/** The controls of a search. They show the filters in force and report each change of one. */
@Component({
  selector: 'app-filter-panel',
  imports: [
    ChipInputComponent,
    DropdownComponent,
    LucideArrowDownWideNarrow,
    LucideArrowUpNarrowWide,
    LucideClock,
    LucideDynamicIcon,
    LucideRotateCcw,
    TranslateGenrePipe,
  ],
  templateUrl: './filter-panel.component.html',
  styleUrl: './filter-panel.component.css',
})
export class FilterPanelComponent {
  readonly filters = input.required<SearchFilters>();
  readonly genres = input.required<readonly Genre[]>();
  readonly changed = output<SearchFilters>();
  readonly cleared = output();

  protected readonly locale = inject(LOCALE_ID);
  protected readonly engineDropdownData = engineDropdownData;
  protected readonly intervalDropdownData = intervalDropdownData;
  protected readonly countriesDropdownData = countriesDropdownData;
  protected readonly orders = orders;
  protected readonly teamSizes = teamSizes;
  /**
   * The order on screen only. Each name has to be in `SYSTEMS` too, or `changeSystem` would leave
   * it out.
   */
  protected readonly platforms = [
    { name: 'windows', label: 'Windows', icon: LucideGrid2x2 },
    { name: 'mac', label: 'Mac', icon: LucideApple },
    { name: 'linux', label: 'Linux', icon: LucideTerminal },
    { name: 'html', label: 'HTML5', icon: LucideGlobe },
  ];
  protected readonly chipsPlaceholder = $localize`:@@catalogue.search.technologies.placeholder:Technologies (press enter or comma)`;

  /** Several boxes can change before the filters in force come back with the first of them. */
  private readonly newest = linkedSignal(() => this.filters());
  protected readonly isAscending = computed(() => this.filters().order === 'asc');
  /**
   * Ids as text: '26,32' gives '26' and '32', so a genre's numeric id has to become a string
   * before it is looked up here.
   */
  protected readonly chosenGenres = computed(() => valuesOf(this.newest().genres));
  protected readonly technologies = computed(() => valuesOf(this.filters().technologies));

  private readonly title = viewChild.required<ElementRef<HTMLInputElement>>('title');
  private readonly developer = viewChild.required<ElementRef<HTMLInputElement>>('developer');

  /** Those who leave by a button have not always pressed Enter. */
  applyTexts(): void {
    const title = this.title().nativeElement.value;
    const developerName = this.developer().nativeElement.value;
    // A missing filter counts as empty text, so an untouched field starts no new search. An
    // emptied field does differ: it reports '', which `readFilters` takes as no filter.
    const { title: oldTitle = '', developerName: oldName = '' } = this.filters();
    if (title !== oldTitle || developerName !== oldName) this.change({ title, developerName });
  }

  protected changeSystem(name: string, isWanted: boolean): void {
    const { system = '' } = this.newest();
    // Filtering the fixed list, instead of appending the name, gives one spelling for each choice:
    // with 'windows,mac' chosen, ticking 'linux' gives 'windows,linux,mac'. Clearing the last box
    // gives ''.
    const names = SYSTEMS.filter((other) => (other === name ? isWanted : system.includes(other)));
    this.change({ system: names.join() });
  }

  /**
   * The genre is compared by identity, so it has to be an object out of `genres`. The ids come out
   * in the order of that list, whatever the order of the clicks.
   */
  protected changeGenre(changed: Genre, isWanted: boolean): void {
    const ids = this.genres()
      .filter((genre) =>
        genre === changed ? isWanted : this.chosenGenres().includes(String(genre.id)),
      )
      .map(({ id }) => id);
    this.change({ genres: ids.join() });
  }

  private change(changes: SearchFilters): void {
    // Without this, ticking 'mac' and then 'linux' before `filters` is renewed would report
    // 'linux' alone and lose 'mac'.
    this.newest.update((filters) => ({ ...filters, ...changes }));
    this.changed.emit(changes);
  }
}
