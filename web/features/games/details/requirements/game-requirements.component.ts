/*
 * Lists a game's requirements as pairs of label and text inside a wrapper for the field
 * `requirements`. A row appears only when its text is filled in, except for storage, which is
 * always listed. Line breaks in the texts are kept, and long words may break anywhere, so that
 * they don't widen the grid.
 */
import { Component, input } from '@angular/core';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { GameRequirements } from '@kernel/records/game';
import { EditableComponent } from '../editing/editable.component';

/** What a computer needs to run the game. */
@Component({
  selector: 'app-game-requirements',
  imports: [EditableComponent],
  styles: `
    :host {
      display: block;
    }

    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: var(--space-2) var(--space-5);
      margin: 0;
    }

    dt {
      color: var(--color-text-faint);
    }

    dd {
      min-width: 0;
      margin: 0;
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
  `,
  template: `
    @let needed = requirements();
    <section class="card" [style]="look()">
      <h2 i18n="@@games.requirements.title">Requirements</h2>
      <app-editable field="requirements">
        <dl>
          @if (needed.os) {
            <dt i18n="@@games.requirements.os">Operating system</dt>
            <dd>{{ needed.os }}</dd>
          }
          @if (needed.cpu) {
            <dt>CPU</dt>
            <dd>{{ needed.cpu }}</dd>
          }
          @if (needed.gpu) {
            <dt>GPU</dt>
            <dd>{{ needed.gpu }}</dd>
          }
          @if (needed.ram) {
            <dt>RAM</dt>
            <dd>{{ needed.ram }}</dd>
          }
          <dt i18n="@@games.requirements.storage">Storage</dt>
          <dd>{{ needed.storage }}</dd>
          @if (needed.other) {
            <dt i18n="@@games.requirements.other">Other</dt>
            <dd>{{ needed.other }}</dd>
          }
        </dl>
      </app-editable>
    </section>
  `,
})
export class GameRequirementsComponent {
  /**
   * Label and text share one condition, so an empty value leaves no lone label behind. With os ''
   * and storage '2 GB', and nothing else set, the list has the single row for storage.
   */
  readonly requirements = input.required<GameRequirements>();
  /** The developer's style for them. */
  readonly look = input<CssDeclarations>({});
}
