import {
  Component,
  DOCUMENT,
  ElementRef,
  type OnInit,
  afterRenderEffect,
  inject,
  input,
} from '@angular/core';
import { LucideCoffee } from '@ui-kit/icons/tool-icons';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import type { ShownList } from './panel-list';

/** Loads a list when it is opened, and stands in for rows that are not there. */
@Component({
  selector: 'app-list-body',
  imports: [LoadFailedComponent, LucideCoffee],
  host: { '(focusin)': 'remember($event.target)', '(focusout)': 'forget($event.relatedTarget)' },
  styles: `
    .skeleton {
      height: 14rem;
    }

    .card {
      margin-bottom: var(--space-5);
    }

    p {
      margin: 0;
    }
  `,
  template: `
    @if (list().hasFailed('rows')) {
      <qg-load-failed class="card" (retry)="list().retry('rows')" />
    }
    @if (list().rows().length) {
      <ng-content />
    } @else if (list().isLoading('rows')) {
      <div class="skeleton" aria-busy="true"></div>
    } @else if (list().isLoaded('rows')) {
      <div class="card empty-state">
        <svg lucideCoffee [size]="56"></svg>
        <p>{{ list().title() ? 'Nothing found.' : 'Nothing to do here.' }}</p>
        <ng-content select="[slot=empty]" />
      </div>
    }
  `,
})
export class ListBodyComponent implements OnInit {
  readonly list = input.required<ShownList>();

  private readonly document = inject(DOCUMENT);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** Which row has the focus, counted from 0. */
  private place = -1;
  /** What in the row has it. */
  private focused: HTMLElement | null = null;
  /** How far down the window that stands. */
  private height = 0;

  constructor() {
    // Whoever works by keyboard goes on in the row, or in the one that takes a settled one's place.
    afterRenderEffect(() => {
      this.list().rows();
      this.list().busyRows();
      // Rows above it may have gone.
      if (this.focused?.isConnected) this.remember(this.focused);
      if (this.place < 0 || this.document.activeElement !== this.document.body) return;
      // A button loses it while it is disabled.
      if (this.focused?.isConnected) return this.focused.focus({ preventScroll: true });
      const rows = this.host.lastElementChild?.children ?? [];
      const row = rows[Math.min(this.place, rows.length - 1)];
      const next = row?.querySelector<HTMLElement>('a, button:enabled');
      // Whoever works by mouse finds the next row's button under the pointer, unless that row is
      // so much shorter that it ends above: then all of it comes into sight.
      const isAbove = !!row && row.getBoundingClientRect().bottom < this.height;
      next?.focus({ preventScroll: true });
      if (isAbove) row.scrollIntoView({ block: 'nearest' });
      else if (next?.matches(':focus-visible')) next.scrollIntoView({ block: 'nearest' });
    });
  }

  ngOnInit(): void {
    void this.list().reload();
  }

  protected remember(target: EventTarget | null): void {
    const rows = [...(this.host.lastElementChild?.children ?? [])];
    this.place = rows.findIndex((row) => row.contains(target as Node));
    this.focused = target as HTMLElement | null;
    this.height = this.focused?.getBoundingClientRect().top ?? 0;
  }

  protected forget(next: EventTarget | null): void {
    if (next && !this.host.contains(next as Node)) this.remember(null);
  }
}
