/*
 * Draws a checkbox for each genre handed in and keeps the chosen numbers in a signal, which is the
 * value a form sees. `writeValue` brings a value in from the form, and `toggle` changes it and
 * reports it back. The genres themselves come from the parent; when there are none and the store
 * says that loading failed, the retry dispatches the load again.
 */
import { Component, LOCALE_ID, computed, inject, input, signal } from '@angular/core';
import { loadGenres, selectHaveGenresFailed } from '@kernel/genres/genres.reducer';
import type { Genre } from '@kernel/records/genre';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { Store } from '@ngrx/store';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';

/**
 * At three the boxes not chosen are disabled, while chosen ones stay usable so that a choice can
 * be undone.
 */
const MAX_GENRES = 3;

/** Chooses the genres of a game; its value are their numbers, in rising order. */
@Component({
  selector: 'app-genre-boxes',
  imports: [LoadFailedComponent, TranslateGenrePipe],
  providers: [asFormControl(() => GenreBoxesComponent)],
  template: `
    @for (genre of genres(); track genre.id) {
      @let isChosen = chosen().includes(genre.id);
      <label class="chip" [class.chosen]="isChosen">
        <input
          type="checkbox"
          class="visually-hidden"
          [checked]="isChosen"
          [disabled]="disabled() || (isFull() && !isChosen)"
          (change)="toggle(genre.id)"
          (blur)="reportTouched()"
        />
        {{ genre.name | translateGenre: locale }}
      </label>
    } @empty {
      @if (hasFailed()) {
        <qg-load-failed (retry)="load()" />
      }
    }
  `,
  styleUrl: './genre-boxes.component.css',
})
export class GenreBoxesComponent extends FormWidget<readonly number[]> {
  readonly genres = input.required<readonly Genre[]>();

  private readonly root = inject(Store);
  protected readonly hasFailed = this.root.selectSignal(selectHaveGenresFailed);
  protected readonly locale = inject(LOCALE_ID);
  protected readonly chosen = signal<readonly number[]>([]);
  /**
   * Compares with >= because `writeValue` takes over a longer list uncut.
   */
  protected readonly isFull = computed(() => this.chosen().length >= MAX_GENRES);

  /**
   * A form reset may pass null, which clears the boxes. Nothing is reported, as the form already
   * knows the value.
   */
  override writeValue(ids: readonly number[] | null | undefined): void {
    this.chosen.set(ids ?? []);
  }

  protected load(): void {
    this.root.dispatch(loadGenres());
  }

  /**
   * With [2, 9] chosen, toggling 5 gives [2, 5, 9], and toggling 9 after that gives [2, 5].
   */
  protected toggle(id: number): void {
    const ids = this.chosen();
    // Both branches build a new array, so the signal notices the change. Without the comparator,
    // numbers would be sorted as text, 10 before 9.
    this.chosen.set(
      ids.includes(id) ? ids.filter((chosen) => chosen !== id) : [...ids, id].sort((a, b) => a - b),
    );
    this.reportChange(this.chosen());
  }
}
