/*
 * Turns the search filters into chips and emits a change when one is closed. `active` makes an
 * entry for every filter it knows and then drops those whose value is undefined. The component
 * never changes the filters itself: it emits just the part to overwrite, and the list shrinks once
 * the parent passes in new `filters`.
 */
import { Component, computed, input, output } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { COUNTRIES } from '@kernel/environment/countries';
import { type SearchFilters, valuesOf } from '../search-filters';

interface ActiveFilter {
  readonly label: string;
  /**
   * Undefined means not in force. An empty string means in force with nothing to show beside the
   * label.
   */
  readonly value: string | undefined;
  /** The change that takes it away. */
  readonly removal: SearchFilters;
}

/** The filters in force, each with a way to drop it. */
@Component({
  selector: 'app-active-filters',
  imports: [LucideX],
  styles: `
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      margin-bottom: var(--space-4);
    }

    .chip {
      padding-block: 0;
      padding-right: 0;
      overflow-wrap: anywhere;
    }

    strong {
      color: var(--color-text);
      font-weight: 500;
    }

    button {
      display: grid;
      flex: none;
      place-items: center;
      width: 2rem;
      height: 2rem;
      padding: 0;
      border: 0;
      border-radius: var(--radius-round);
      background: none;
      color: inherit;
      cursor: pointer;
    }

    button:hover {
      color: var(--color-danger);
    }
  `,
  template: `
    @if (active().length) {
      <ul class="plain-list">
        @for (filter of active(); track $index) {
          <li class="chip">
            {{ filter.label }}
            <strong>{{ filter.value }}</strong>
            <button
              type="button"
              [attr.aria-label]="removeLabel(filter)"
              (click)="$event.detail > 1 || changed.emit(filter.removal)"
            >
              <svg lucideX [size]="14"></svg>
            </button>
          </li>
        }
      </ul>
    }
  `,
})
export class ActiveFiltersComponent {
  readonly filters = input.required<SearchFilters>();
  /**
   * The template skips clicks whose `detail` is above 1. Otherwise the second half of a double
   * click could close the chip that has moved into the place of the first.
   */
  readonly changed = output<SearchFilters>();

  protected readonly active = computed((): readonly ActiveFilter[] => {
    const filters = this.filters();
    // A code that is not in the list gives undefined, so such a filter gets no chip.
    const country = COUNTRIES.find(({ code }) => code === filters.country)?.name;
    // Each technology gets its own chip, whose removal is the list without it. Closing Go in
    // `Go,C,Go` emits `C`, since every match goes; closing the only one emits an empty string.
    const technologies = valuesOf(filters.technologies);
    // The order here is the order of the chips. For the two yes-or-no filters `&& ''` turns a set
    // one into an empty string, which survives the last step because that drops undefined alone.
    return [
      {
        label: $localize`:@@catalogue.search.chip.country:Country`,
        value: country,
        removal: { country: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.engine:Engine`,
        value: filters.engine,
        removal: { engine: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.title:Title`,
        value: filters.title,
        removal: { title: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.tutorials:With tutorials`,
        value: filters.hasTutorials && '',
        removal: { hasTutorials: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.jam:Made for a jam`,
        value: filters.isJamGame && '',
        removal: { isJamGame: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.developer:Developer`,
        value: filters.developerName,
        removal: { developerName: '' },
      },
      {
        label: $localize`:@@catalogue.search.chip.teamSize:Team size`,
        value: filters.teamSize,
        removal: { teamSize: '' },
      },
      ...technologies.map((technology) => ({
        label: $localize`:@@catalogue.search.chip.technology:Technology`,
        value: technology,
        removal: { technologies: technologies.filter((other) => other !== technology).join() },
      })),
    ].filter(({ value }) => value !== undefined);
  });

  /**
   * A filter without a value is named by its label alone; with one the name reads like `Remove
   * filter Technology: Go`.
   */
  protected removeLabel({ label, value }: ActiveFilter): string {
    const filter = value ? `${label}: ${value}` : label;
    return $localize`:@@catalogue.search.chip.remove:Remove filter ${filter}:filter:`;
  }
}
