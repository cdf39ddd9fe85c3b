import { Component, ElementRef, computed, input, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideUserPlus, LucideUserSearch } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { UserSearchResult } from '@kernel/records/user';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { debounceTime, filter } from 'rxjs';

const MIN_LETTERS = 2;

/** Searches users by name, and offers those found in a menu under the box. */
@Component({
  selector: 'qg-user-picker',
  imports: [
    LoaderComponent,
    LucideUserPlus,
    LucideUserSearch,
    MenuComponent,
    ReactiveFormsModule,
    RouterLink,
    SrcsetPipe,
    TooltipDirective,
  ],
  templateUrl: './user-picker.component.html',
  styleUrl: './user-picker.component.css',
})
export class UserPickerComponent {
  readonly results = input.required<readonly UserSearchResult[]>();
  readonly isLoading = input.required<boolean>();
  /** The text to search for, once the user stops typing; an empty one as soon as it is too short. */
  readonly searched = output<string>();
  readonly picked = output<UserSearchResult>();

  protected readonly text = new FormControl('', { nonNullable: true });
  /** Index of the highlighted result; none is at first. */
  protected readonly selected = signal(-1);
  /** Whom the list is for; nobody until the text is long enough. */
  protected readonly searchedText = signal('');
  /** Nobody is picked who isn't in sight. */
  protected readonly offered = computed(() =>
    this.searchedText() && !this.isLoading() ? this.results() : [],
  );
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
  private readonly menu = viewChild.required(MenuComponent);

  constructor() {
    const texts = this.text.valueChanges;
    texts
      .pipe(
        filter(({ length }) => length < MIN_LETTERS),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.searchedText.set('');
        this.searched.emit('');
      });
    texts
      .pipe(
        debounceTime(250),
        filter(({ length }) => length >= MIN_LETTERS),
        takeUntilDestroyed(),
      )
      .subscribe((text) => {
        this.selected.set(-1);
        this.searchedText.set(text);
        this.searched.emit(text);
      });
  }

  protected truncate(biography = ''): string {
    return biography.length > 100 ? `${biography.slice(0, 99)}...` : biography;
  }

  protected selectNext(): void {
    this.selected.update((index) => Math.min(index + 1, this.offered().length - 1));
  }

  protected selectPrevious(): void {
    this.selected.update((index) => (index > 0 ? index - 1 : index));
  }

  /** Enter picks the highlighted result, or else the first one, but none of a text typed before. */
  protected selectCurrent(): void {
    if (this.text.value !== this.searchedText()) return;
    const user = this.offered()[Math.max(this.selected(), 0)];
    if (user && this.menu().isOpen()) this.pick(user);
  }

  /** The box is ready for the next name. */
  protected pick(user: UserSearchResult): void {
    this.picked.emit(user);
    this.text.reset();
    this.box().nativeElement.focus();
    this.menu().close();
  }
}
