import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ToastEvent, ToastService } from '@kernel/toasts/toast.service';
import { ToastComponent } from './toast.component';

/** Pixels between two toasts. */
const GAP = 10;

interface ShownToast extends ToastEvent {
  /** Tells it from another one with the same words. */
  readonly key: number;
  /** In pixels, once it has been drawn. */
  readonly height: number;
}

/** Shows every toast of the application, the newest on top. */
@Component({
  selector: 'qg-toaster',
  imports: [ToastComponent],
  template: `
    @for (toast of currentToasts(); track toast.key; let index = $index) {
      <qg-toast
        [type]="toast.type"
        [title]="toast.title"
        [message]="toast.message"
        [position]="toast.position"
        [offset]="offsets()[index]!"
        (measured)="measure(index, $event)"
        (disposeEvent)="dispose(index)"
      />
    }
  `,
})
export class ToasterComponent {
  private readonly toasts = inject(ToastService);
  private lastKey = 0;
  /** In the order of their arrival. */
  readonly currentToasts = signal<readonly ShownToast[]>([]);
  /** Distance of each toast from the first one's bottom. */
  protected readonly offsets = computed(() => {
    const offsets: number[] = [];
    let next = 0;
    for (const { height } of this.currentToasts()) {
      offsets.push(next);
      next += height + GAP;
    }
    return offsets;
  });

  constructor() {
    this.subscribeToToasts();
  }

  dispose(index: number): void {
    this.currentToasts.update((toasts) => toasts.filter((_, at) => at !== index));
  }

  protected measure(index: number, height: number): void {
    this.currentToasts.update((toasts) => toasts.with(index, { ...toasts[index]!, height }));
  }

  private subscribeToToasts(): void {
    this.toasts.toastEvents$
      .pipe(takeUntilDestroyed())
      .subscribe((event) =>
        this.currentToasts.update((toasts) => [
          ...toasts,
          { ...event, key: ++this.lastKey, height: 0 },
        ]),
      );
    this.toasts.takenBack$
      .pipe(takeUntilDestroyed())
      .subscribe((taken) =>
        this.currentToasts.update((toasts) => toasts.filter(({ message }) => message !== taken)),
      );
  }
}
