/*
 * Cuts a projected text off after six lines and offers a button when something is hidden. The
 * measured height decides whether the button appears; the button flips `isOpen`, which lifts the
 * cut and so changes the height again.
 */
import {
  Component,
  type ElementRef,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { elementHeight } from '@ui-kit/layout/element-height';

/** What somebody has written: its first lines, and the rest for those who ask for it. */
@Component({
  selector: 'app-folded-text',
  styles: `
    :host {
      display: block;
      min-width: 0;
    }

    div {
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    /* Clamped lines of a box inside, such as a comment's, would leave no height to tell them by. */
    .folded {
      max-height: 6lh;
      overflow: hidden;
    }

    .button {
      margin-left: calc(-1 * var(--space-3));
    }
  `,
  template: `
    <div #text [class.folded]="!isOpen()"><ng-content /></div>
    @if (isLong()) {
      <button
        type="button"
        class="button button--small button--quiet"
        [attr.aria-expanded]="isOpen()"
        (click)="isOpen.set(!isOpen())"
      >
        {{ isOpen() ? 'Show less' : 'Show all' }}
      </button>
    }
  `,
})
export class FoldedTextComponent {
  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');
  protected readonly isOpen = signal(false);
  protected readonly isLong = linkedSignal<number, boolean>({
    source: elementHeight(this.text),
    // With ten lines, the folded box is six lines high and its `scrollHeight` ten, so the text is
    // long. Unfolded, both are equal, hence the earlier answer is kept. `untracked` makes a new
    // height, not the click, trigger this.
    computation: (height, before) =>
      // Whoever has unfolded a text can fold it again.
      untracked(this.isOpen)
        ? (before?.value ?? false)
        : height > 0 && this.text().nativeElement.scrollHeight > height,
  });
}
