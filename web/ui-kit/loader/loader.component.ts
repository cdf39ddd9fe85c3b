/*
 * Draws an indicator of three empty elements, passes its size and colour inputs to the host
 * element's styles, and announces itself to screen readers as a status.
 */
import { Component, input } from '@angular/core';

/** Something is on its way. */
@Component({
  selector: 'qg-loader',
  host: {
    role: 'status',
    'aria-label': $localize`:@@ui-kit.loader.label:Loading`,
    '[style.width]': 'width()',
    '[style.height]': 'height()',
    '[style.--bgColor]': 'bgColor()',
  },
  styleUrl: './loader.component.css',
  template: `<i></i><i></i><i></i>`,
})
export class LoaderComponent {
  readonly width = input('40px');
  readonly height = input('40px');
  readonly bgColor = input('#222');
}
