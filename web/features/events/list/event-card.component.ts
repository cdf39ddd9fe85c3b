/*
 * Draws one event of the list as a single link to its page. The two colours are handed to the
 * stylesheets as CSS custom properties on the link, so a card is coloured by its own record. The
 * dates appear when both are set; with one missing, neither is shown. A country that was not found
 * gives an empty tooltip text.
 */
import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideGamepad2 } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import type { EventEntry } from './events.store';

/** A link to an event, in the event's own colours. */
@Component({
  selector: 'app-event-card',
  imports: [DatePipe, LucideGamepad2, RouterLink, TooltipDirective],
  styleUrls: [
    '../../../ui-kit/coloured-card/own-colours.css',
    '../../../ui-kit/coloured-card/coloured-card.css',
  ],
  styles: `
    h2 {
      font-size: var(--text-lg);
    }

    p {
      color: var(--accent-text);
    }

    .badges {
      justify-content: end;
    }

    .badges > span {
      font-variant-numeric: tabular-nums;
    }
  `,
  template: `
    <a
      class="own-colours"
      [routerLink]="['/events', event().url]"
      [tooltip]="event().countryObject?.name ?? ''"
      [style.--primary-color]="event().primaryColor"
      [style.--secondary-color]="event().secondaryColor"
    >
      <img
        [src]="bucket + '/events/' + event().id + '/' + event().icon"
        [alt]="event().name"
        width="100"
        height="100"
        fetchpriority="high"
      />
      <div class="words">
        <h2>{{ event().name }}</h2>
        @if (event().startDate && event().endDate) {
          <p>
            <strong>{{ event().startDate | date: 'MMM d, y' }}</strong> -
            <strong>{{ event().endDate | date: 'MMM d, y' }}</strong>
          </p>
        }
      </div>
      <div class="badges">
        @if (event().active) {
          <span i18n="@@events.card.active">Active</span>
        }
        @if (event().finished) {
          <span i18n="@@events.card.finished">Finished</span>
        }
        <span>
          <svg lucideGamepad2 [size]="16"></svg>
          {{ event().totalGames }}
          <span class="visually-hidden" i18n="@@events.games">Games</span>
        </span>
      </div>
    </a>
  `,
})
export class EventCardComponent {
  /**
   * The store's entry rather than the plain record, since the tooltip reads the country that the
   * store has looked up.
   */
  readonly event = input.required<EventEntry>();
  /**
   * Start of the icon's address: event 4 with icon.webp is read from /events/4/icon.webp below it.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
