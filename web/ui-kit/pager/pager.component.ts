import { Component, input, output } from '@angular/core';
import {
  LucideChevronLeft,
  LucideChevronRight,
  LucideChevronsLeft,
  LucideChevronsRight,
} from '@ui-kit/icons';

/** Turns the pages of a list. */
@Component({
  selector: 'qg-pager',
  imports: [LucideChevronLeft, LucideChevronRight, LucideChevronsLeft, LucideChevronsRight],
  templateUrl: './pager.component.html',
  styleUrl: './pager.component.css',
})
export class PagerComponent {
  readonly page = input.required<number>();
  readonly maxPages = input.required<number>();
  /** The page asked for: a number, or the text typed. */
  readonly turn = output<number | string>();
}
