import {
  Component,
  ElementRef,
  type OutputEmitterRef,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import {
  LucideCheck,
  LucideChevronLeft,
  LucideChevronRight,
  LucideDynamicIcon,
  type LucideIcon,
  LucideInfo,
} from '@ui-kit/icons';
import { OpenTasksComponent } from './open-tasks.component';

export interface WizardStep {
  readonly icon: LucideIcon;
  readonly label: string;
  /** What the step is for. */
  readonly hint: string;
}

/**
 * The frame of a form in several steps, around the current one. What stands in `slot="finish"`
 * follows the buttons, and what stands in `slot="note"` goes before them.
 */
@Component({
  selector: 'qg-wizard',
  imports: [
    LucideCheck,
    LucideChevronLeft,
    LucideChevronRight,
    LucideDynamicIcon,
    LucideInfo,
    OpenTasksComponent,
  ],
  host: { class: 'page', role: 'region', tabindex: '-1', '[attr.aria-label]': 'current().label' },
  templateUrl: './wizard.component.html',
  styleUrl: './wizard.component.css',
})
export class WizardComponent {
  readonly steps = input.required<readonly WizardStep[]>();
  /** Counted from 1. */
  readonly step = input.required<number>();
  /** What is to be done before the next step. */
  readonly tasks = input<readonly string[]>([]);
  /** Everything is on its way: there is no way back. */
  readonly isSending = input(false);
  readonly next = output<void>();
  readonly previous = output<void>();

  protected readonly current = computed(() => this.steps()[this.step() - 1]!);
  protected readonly isLast = computed(() => this.step() === this.steps().length);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected move(way: OutputEmitterRef<void>): void {
    way.emit();
    this.host.scrollIntoView();
    this.host.focus({ preventScroll: true });
  }
}
