/*
 * Shows a code in a read-only field beside a button to make one, a copy button and, where allowed,
 * a button to remove it. It keeps no state: the code comes in as an input, and a press goes out as
 * an event. The parent has to act on that event and pass the changed code back in, or the field
 * stays as it was.
 */
import { Component, input, output } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { CopyButtonComponent } from '@ui-kit/copy-button/copy-button.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';

/** A code or link that the platform makes and hosts hand out. */
@Component({
  selector: 'app-code-field',
  imports: [CopyButtonComponent, ExplainedFieldComponent, LucideX, TooltipDirective],
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-3);
    }

    .input {
      flex: 1 1 12rem;
      width: auto;
      min-width: 0;
    }
  `,
  template: `
    <qg-explained-field [for]="customId()" [label]="label()" [info]="info()">
      <div>
        <button type="button" class="button" [disabled]="isBusy()" (click)="generated.emit()">
          {{ button() }}
        </button>
        <input
          class="input"
          readonly
          placeholder="<-- Press to generate"
          i18n-placeholder="@@jam-hosting.code.example"
          [id]="customId()"
          [value]="code()"
        />
        @if (isRemovable() && code()) {
          <!-- The same in every language. -->
          <button
            type="button"
            class="button button--danger button--icon button--small"
            aria-label="Delete invitation"
            tooltip="Delete invitation"
            (click)="removed.emit()"
          >
            <svg lucideX [size]="16"></svg>
          </button>
        }
        <qg-copy-button [text]="code()" />
      </div>
    </qg-explained-field>
  `,
})
export class CodeFieldComponent {
  readonly customId = input.required<string>();
  readonly label = input.required<string>();
  readonly info = input.required<string>();
  /** Of the button that makes a new one. */
  readonly button = input.required<string>();
  /**
   * An empty string stands for no code: the placeholder shows and the remove button is left out.
   */
  readonly code = input.required<string>();
  /**
   * Blocks the generate button alone; the remove button does not depend on it.
   */
  readonly isBusy = input(false);
  /**
   * Not enough by itself, as the remove button also needs a code to remove.
   */
  readonly isRemovable = input(false);
  readonly generated = output<void>();
  readonly removed = output<void>();
}
