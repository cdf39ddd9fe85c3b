import { Component, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/** A form's control under its label, beside which stands what is wrong with the value. */
@Component({
  selector: 'qg-field',
  host: { class: 'field' },
  styleUrl: './field.component.css',
  template: `
    <label [for]="for()">
      {{ label() }}
      <span class="field-error" aria-live="polite">{{ error() }}</span>
    </label>
    <ng-content />
  `,
})
export class FieldComponent {
  /** The control's id. */
  readonly for = input.required<string>();
  readonly label = input.required<string>();
  readonly error = input<string>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      const control = host.querySelector(`#${CSS.escape(this.for())}`);
      if (this.error()) control?.setAttribute('aria-invalid', 'true');
      else control?.removeAttribute('aria-invalid');
    });
  }
}
