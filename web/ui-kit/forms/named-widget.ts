import { Directive, input } from '@angular/core';

/** How the controls of the kit are named. */
@Directive({ host: { '[attr.aria-label]': 'null' } })
export abstract class NamedWidget {
  /** Identifier that a label points at. */
  readonly customId = input<string>();
  /** Names a control that has no label. */
  readonly ariaLabel = input<string | null>(null, { alias: 'aria-label' });
}
