import {
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import {
  LucideCircleCheck,
  LucideInfo,
  LucideOctagonAlert,
  LucideTriangleAlert,
} from '@ui-kit/icons';
import type { ToastPosition, ToastType } from '@kernel/toasts/toast.service';

/** Outlasts the exit animation, so that the toast is invisible when it is removed. */
const EXIT_TIME = 500;

/** One message, which leaves by itself. */
@Component({
  selector: 'qg-toast',
  imports: [LucideCircleCheck, LucideInfo, LucideOctagonAlert, LucideTriangleAlert],
  templateUrl: './toast.component.html',
  styleUrl: './toast.component.css',
})
export class ToastComponent implements OnInit {
  readonly type = input<ToastType>();
  readonly title = input<string>();
  readonly message = input<string>();
  readonly position = input<ToastPosition>();
  readonly timeOut = input(5000);
  /** Pixels from the bottom of the toaster. */
  readonly offset = input(0);
  /** The height that its text gives it, in pixels. */
  readonly measured = output<number>();
  readonly disposeEvent = output<void>();

  protected readonly isLeaving = signal(false);
  protected readonly positionClass = computed(() => `toast-${this.position()}`);
  private readonly toastElement = viewChild.required<ElementRef<HTMLElement>>('toastElement');
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    // In the top layer, above a dialog that is open.
    afterNextRender(() => {
      const toast = this.toastElement().nativeElement;
      toast.showPopover();
      this.measured.emit(toast.offsetHeight);
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  ngOnInit(): void {
    this.show();
  }

  show(): void {
    this.timer = setTimeout(() => {
      this.isLeaving.set(true);
      this.timer = setTimeout(() => this.hide(), EXIT_TIME);
    }, this.timeOut());
  }

  hide(): void {
    this.disposeEvent.emit();
  }
}
