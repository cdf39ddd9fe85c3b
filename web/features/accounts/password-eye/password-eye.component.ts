import { Component, model } from '@angular/core';
import { LucideEye, LucideEyeOff } from '@ui-kit/icons';

/** Stands inside a password field, which keeps the focus; a click shows what was typed, or hides it. */
@Component({
  selector: 'app-password-eye',
  imports: [LucideEye, LucideEyeOff],
  styles: `
    :host {
      position: absolute;
      right: 0;
      bottom: 0;
    }

    .button[aria-pressed] {
      border-color: transparent;
      background: transparent;
      color: var(--color-text-soft);
    }
  `,
  template: `
    <button
      type="button"
      class="button button--quiet button--icon"
      aria-label="Hide password"
      [attr.aria-pressed]="hide()"
      (mousedown)="$event.preventDefault()"
      (click)="hide.set(!hide())"
    >
      @if (hide()) {
        <svg lucideEyeOff [size]="20"></svg>
      } @else {
        <svg lucideEye [size]="20"></svg>
      }
    </button>
  `,
})
export class PasswordEyeComponent {
  readonly hide = model(true);
}
