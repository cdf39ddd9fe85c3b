import { Component, LOCALE_ID, computed, inject, input, signal } from '@angular/core';
import type { Genre } from '@kernel/records/genre';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

const MAX_GENRES = 3;

/** Chooses the genres of a game; its value are their numbers, in rising order. */
@Component({
  selector: 'app-genre-boxes',
  imports: [TranslateGenrePipe],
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
    }
  `,
  styleUrl: './genre-boxes.component.css',
})
export class GenreBoxesComponent extends FormWidget<readonly number[]> {
  readonly genres = input.required<readonly Genre[]>();

  protected readonly locale = inject(LOCALE_ID);
  protected readonly chosen = signal<readonly number[]>([]);
  protected readonly isFull = computed(() => this.chosen().length >= MAX_GENRES);

  override writeValue(ids: readonly number[] | null | undefined): void {
    this.chosen.set(ids ?? []);
  }

  protected toggle(id: number): void {
    const ids = this.chosen();
    this.chosen.set(
      ids.includes(id) ? ids.filter((chosen) => chosen !== id) : [...ids, id].sort((a, b) => a - b),
    );
    this.reportChange(this.chosen());
  }
}
