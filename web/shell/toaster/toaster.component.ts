import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ToastEvent, ToastService } from '@kernel/toasts/toast.service';
import { ToastComponent } from './toast.component';

/** Shows every toast of the application, the newest on top. */
@Component({
  selector: 'qg-toaster',
  imports: [ToastComponent],
  template: `
    @for (toast of currentToasts(); track toast; let index = $index) {
      <qg-toast
        [type]="toast.type"
        [title]="toast.title"
        [message]="toast.message"
        [position]="toast.position"
        [offset]="index * 85 + 'px'"
        (disposeEvent)="dispose(index)"
      />
    }
  `,
})
export class ToasterComponent {
  private readonly toasts = inject(ToastService);
  /** In the order of their arrival. */
  readonly currentToasts = signal<readonly ToastEvent[]>([]);

  constructor() {
    this.subscribeToToasts();
  }

  dispose(index: number): void {
    this.currentToasts.update((toasts) => toasts.filter((_, at) => at !== index));
  }

  private subscribeToToasts(): void {
    this.toasts.toastEvents$
      .pipe(takeUntilDestroyed())
      // A copy is an entry of its own, even when the same event comes twice.
      .subscribe((event) => this.currentToasts.update((toasts) => [...toasts, { ...event }]));
  }
}
