/*
 * Wraps a search field and a button, and keeps the typed text in a two-way value. Each input event
 * updates that value, so it is current by the time searched is emitted.
 */
import { Component, input, model, output } from '@angular/core';
import type { CssDeclarations } from '@kernel/records/appearance';
import { LucideSearch } from '@ui-kit/icons';

/** Takes the text that a list is searched for; Enter and the magnifier start the search. */
@Component({
  selector: 'qg-search-box',
  imports: [LucideSearch],
  styles: `
    :host {
      position: relative;
      display: block;
    }

    .input {
      padding-right: var(--space-7);
    }

    .button {
      position: absolute;
      inset: 0 0 auto auto;
      /* Of the field, which is dark also on a light page. */
      color: var(--color-text);
    }
  `,
  template: `
    <input
      #box
      type="search"
      maxlength="200"
      class="input"
      [placeholder]="label()"
      [attr.aria-label]="label()"
      [style]="look()"
      [value]="value()"
      (input)="value.set(box.value)"
      (keydown.enter)="searched.emit()"
    />
    <button
      type="button"
      class="button button--quiet button--icon"
      aria-label="Search"
      i18n-aria-label="@@ui-kit.searchBox.search"
      [style.color]="look()['color']"
      (click)="searched.emit()"
    >
      <svg lucideSearch [size]="20"></svg>
    </button>
  `,
})
export class SearchBoxComponent {
  readonly label = input.required<string>();
  readonly value = model('');
  /**
   * Styles for the field. Its colour also goes to the button, which lies on top of the field;
   * without one, the style sheet decides.
   */
  readonly look = input<CssDeclarations>({});
  /**
   * Carries no text: the parent reads it from value.
   */
  readonly searched = output<void>();
}
