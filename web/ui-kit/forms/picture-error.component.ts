import { Component, input } from '@angular/core';
import type { PictureChoice } from './picture-choice';

export const UNREADABLE = $localize`:@@ui-kit.picture.unreadable:This image can't be read. Please pick another one, a JPEG or PNG for example.`;

/** Tells why a chosen picture can't be used. What stands inside is said about one that is too large. */
@Component({
  selector: 'qg-picture-error',
  // Takes no room, nor any gap around it, while there is nothing to tell.
  styles: ':host { display: contents; }',
  template: `
    @if (picture().isUnreadable()) {
      <span class="field-error" role="alert">{{ unreadable }}</span>
    } @else if (picture().isInvalid()) {
      <span class="field-error" role="alert"><ng-content /></span>
    }
  `,
})
export class PictureErrorComponent {
  readonly picture = input.required<PictureChoice>();

  protected readonly unreadable = UNREADABLE;
}
