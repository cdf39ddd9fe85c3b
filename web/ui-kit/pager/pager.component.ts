import { Component, ElementRef, inject, input, output } from '@angular/core';
import {
  LucideChevronLeft,
  LucideChevronRight,
  LucideChevronsLeft,
  LucideChevronsRight,
} from '@ui-kit/icons';
import { pageNumber } from './page-number';

/**
 * Turns the pages of the list that it stands in, and leads to its start. Where there is only one
 * page, there is nothing to turn.
 */
@Component({
  selector: 'qg-pager',
  imports: [LucideChevronLeft, LucideChevronRight, LucideChevronsLeft, LucideChevronsRight],
  host: { '[hidden]': 'maxPages() <= 1' },
  templateUrl: './pager.component.html',
  styleUrl: './pager.component.css',
})
export class PagerComponent {
  readonly page = input.required<number>();
  readonly maxPages = input.required<number>();
  /** The page asked for, which exists. */
  readonly turn = output<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected turnTo(typed: string): void {
    const page = pageNumber(typed, this.maxPages());
    if (page !== undefined) this.goTo(page);
  }

  protected goTo(page: number): void {
    this.turn.emit(page);
    this.host.parentElement?.scrollIntoView({ block: 'start' });
  }
}
