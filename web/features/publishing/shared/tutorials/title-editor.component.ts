/*
 * A button opens and closes a text input bound directly to the control that the parent passes in.
 * Typing therefore changes the parent's form at once, and there is nothing to save or cancel.
 * Opening renders the input, the view query then finds it, and the effect puts the focus there.
 */
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucidePencil } from '@ui-kit/icons';

/** Shows the input of a title when asked to. */
@Component({
  selector: 'app-title-editor',
  imports: [LucidePencil, ReactiveFormsModule],
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-2);
      margin-bottom: var(--space-3);
    }
  `,
  template: `
    <button
      type="button"
      class="button button--small"
      [attr.aria-expanded]="isOpen()"
      (click)="isOpen.set(!isOpen())"
    >
      <svg lucidePencil [size]="16"></svg>
      <ng-container i18n="@@publishing.tutorials.editTitle">Edit title</ng-container>
    </button>
    @if (isOpen()) {
      <input
        #field
        class="input"
        autocomplete="off"
        maxlength="300"
        [attr.aria-label]="placeholder()"
        [placeholder]="placeholder()"
        [formControl]="title()"
      />
    }
  `,
})
export class TitleEditorComponent {
  readonly title = input.required<FormControl<string>>();
  readonly placeholder = input.required<string>();
  /**
   * Closing removes only the input; the text stays in the control.
   */
  protected readonly isOpen = signal(false);
  /**
   * Undefined while the input is closed.
   */
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  constructor() {
    // Has to wait for rendering, as the input does not exist before. The effect depends on the
    // query alone, so it runs when the input appears or goes, not at each key.
    afterRenderEffect(() => this.field()?.nativeElement.focus());
  }
}
