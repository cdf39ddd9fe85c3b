import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import type { JamEdition } from '@kernel/records/jam';

/** A link to another jam of the same series, in that jam's colours. */
@Component({
  selector: 'app-edition-card',
  imports: [RouterLink],
  styles: `
    a {
      display: flex;
      align-items: center;
      gap: var(--space-4);
      padding: var(--space-3);
      border: 1px solid color-mix(in srgb, var(--secondary-color) 55%, transparent);
      border-radius: var(--radius-lg);
      background: var(--primary-color);
      color: var(--color-text);
      text-decoration: none;
      transition: border-color var(--speed-fast);
    }

    a:hover {
      border-color: var(--secondary-color);
    }

    img {
      flex: none;
      border-radius: var(--radius-md);
    }

    h3 {
      margin-bottom: var(--space-1);
    }

    p {
      margin: 0;
    }
  `,
  template: `
    <a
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
      <div>
        <h3 [style.color]="edition().secondaryColor">{{ edition().name }}</h3>
        <p>{{ edition().description }}</p>
      </div>
    </a>
  `,
})
export class EditionCardComponent {
  readonly edition = input.required<JamEdition>();

  protected readonly bucket = AppConstants.BUCKET;
}
