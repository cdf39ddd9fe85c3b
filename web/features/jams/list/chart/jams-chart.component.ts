import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { JamsListStore } from '../jams-list.store';
import { midnightOf } from './days';
import { ScrollDragDirective } from './scroll-drag.directive';

/** A calendar with a bar for each jam. */
@Component({
  selector: 'app-jams-chart',
  imports: [ScrollDragDirective, SrcsetPipe, TooltipDirective],
  host: { '(window:resize)': 'look()' },
  templateUrl: './jams-chart.component.html',
  styleUrls: ['../../../../ui-kit/coloured-card/own-colours.css', './jams-chart.component.css'],
})
export class JamsChartComponent {
  readonly now = input.required<Date>();

  protected readonly store = inject(JamsListStore);
  protected readonly bucket = AppConstants.BUCKET;
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  /** Columns from the left edge of the box; the rest of the calendar needs no elements. */
  private readonly sight = signal(
    { first: 0, count: 40 },
    { equal: (one, other) => one.first === other.first && one.count === other.count },
  );
  protected readonly days = computed(() => {
    const { first, count } = this.sight();
    return this.store
      .dateRange()
      .slice(first, first + count)
      .map((day, index) => ({
        day,
        column: first + index + 1,
        isToday: this.isToday(day),
        title: `Day ${day.getDate()}, month ${day.getMonth() + 1}`,
      }));
  });

  /** Each jam in the first row that is free again when it starts. */
  private readonly bars = computed(() => {
    const taken: number[] = [];
    return this.store.jamsDates().map((jam) => {
      // Where a jam reaches beyond the calendar, its bar begins or ends with it.
      const first = this.getColumnIndex(jam.startDate) || 1;
      const last =
        (jam.endDate && this.getColumnIndex(jam.endDate)) || this.store.dateRange().length;
      const free = taken.findIndex((column) => column < first);
      const row = free < 0 ? taken.length : free;
      taken[row] = last;
      return { jam, first, last, row };
    });
  });
  protected readonly rows = computed(() => Math.max(0, ...this.bars().map(({ row }) => row + 1)));
  protected readonly drawnBars = computed(() => {
    const { first, count } = this.sight();
    return this.bars().filter((bar) => bar.first <= first + count && bar.last > first);
  });

  constructor() {
    // Today is what most look for, and it may lie weeks to the right.
    afterRenderEffect(() => {
      const days = this.store.dateRange();
      const box = this.box()?.nativeElement;
      if (!box) return;
      const today = days.findIndex((day) => this.isToday(day));
      box.scrollLeft = (box.scrollWidth / days.length) * today - box.clientWidth / 3;
      this.look();
    });
  }

  /** Draws what has come into sight, with a screen's width on both sides. */
  protected look(): void {
    const box = this.box()?.nativeElement;
    if (!box) return;
    const width = box.scrollWidth / this.store.dateRange().length;
    const screen = Math.ceil(box.clientWidth / width);
    const first = Math.floor(box.scrollLeft / width / screen) - 1;
    this.sight.set({ first: Math.max(0, first * screen), count: 4 * screen });
  }

  /** The column of the day that holds the instant; 0 outside the calendar. */
  private getColumnIndex(date: string): number {
    const time = midnightOf(date).getTime();
    return this.store.dateRange().findIndex((day) => day.getTime() === time) + 1;
  }

  private isToday(day: Date): boolean {
    return day.getDate() === this.now().getDate() && day.getMonth() === this.now().getMonth();
  }
}
