import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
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
  templateUrl: './jams-chart.component.html',
  styleUrl: './jams-chart.component.css',
})
export class JamsChartComponent {
  readonly now = input.required<Date>();

  protected readonly store = inject(JamsListStore);
  protected readonly bucket = AppConstants.BUCKET;
  protected readonly days = computed(() =>
    this.store.dateRange().map((day) => ({
      day,
      isToday: day.getDate() === this.now().getDate() && day.getMonth() === this.now().getMonth(),
      title: `Day ${day.getDate()}, month ${day.getMonth() + 1}`,
    })),
  );
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');

  constructor() {
    // Today is what most look for, and it may lie weeks to the right.
    afterRenderEffect(() => {
      const box = this.box()?.nativeElement;
      const today = box?.querySelector<HTMLElement>('.today');
      if (box && today) box.scrollLeft = today.offsetLeft - box.clientWidth / 3;
    });
  }

  /** The column of the day that holds the instant; 0 outside the calendar. */
  protected getColumnIndex(date: string): number {
    const time = midnightOf(date).getTime();
    return this.store.dateRange().findIndex((day) => day.getTime() === time) + 1;
  }
}
