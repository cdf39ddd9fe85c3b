/*
 * Renders an edition of a jam as a link to its page, with icon, name and description. The
 * edition's two colours are set as CSS variables on the link itself, so cards side by side don't
 * affect each other's colours.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import type { JamEdition } from '@kernel/records/jam';

/** A link to another jam of the same series, in that jam's colours. */
@Component({
  selector: 'app-edition-card',
  imports: [RouterLink],
  styleUrls: [
    '../../../ui-kit/coloured-card/own-colours.css',
    '../../../ui-kit/coloured-card/coloured-card.css',
  ],
  template: `
    <a
      class="own-colours"
      [routerLink]="['/jams', edition().url]"
      [style.--primary-color]="edition().primaryColor"
      [style.--secondary-color]="edition().secondaryColor"
    >
      <img
        [src]="bucket + '/jams/' + edition().icon"
        [alt]="edition().name + ' icon'"
        width="100"
        height="100"
        loading="lazy"
      />
      <div class="words">
        <h3>{{ edition().name }}</h3>
        <p>{{ edition().description }}</p>
      </div>
    </a>
  `,
})
export class EditionCardComponent {
  readonly edition = input.required<JamEdition>();

  /**
   * The template can't reach an imported constant, so the class offers it as a field.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
