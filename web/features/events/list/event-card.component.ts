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
  styles: `
    :host {
      display: block;
      min-width: 0;
    }

    a {
      display: grid;
      grid-template: 1fr auto / auto minmax(0, 1fr);
      gap: var(--space-3) var(--space-4);
      height: 100%;
      padding: var(--space-4);
      border: 1px solid color-mix(in srgb, var(--secondary-color) 55%, transparent);
      border-radius: var(--radius-lg);
      background: var(--primary-color);
      color: var(--secondary-color);
      text-decoration: none;
      transition:
        border-color var(--speed-fast),
        box-shadow var(--speed-normal),
        transform var(--speed-normal) var(--ease);
    }

    a:hover {
      border-color: var(--secondary-color);
      box-shadow: 0 0 24px color-mix(in srgb, var(--secondary-color) 45%, transparent);
      transform: translateY(-2px);
    }

    img {
      border-radius: var(--radius-md);
      object-fit: cover;
    }

    .words {
      align-self: center;
    }

    h2 {
      margin-bottom: var(--space-1);
      font-size: var(--text-lg);
      overflow-wrap: anywhere;
    }

    p {
      margin: 0;
      font-size: var(--text-sm);
    }

    .badges {
      display: flex;
      grid-column: 1 / -1;
      flex-wrap: wrap;
      gap: var(--space-2);
      justify-content: end;
    }

    .badges > span {
      display: inline-flex;
      align-items: center;
      gap: var(--space-1);
      padding: var(--space-1) var(--space-3);
      border-radius: var(--radius-round);
      background: var(--secondary-color);
      color: var(--primary-color);
      font-size: var(--text-sm);
      font-weight: 500;
      font-variant-numeric: tabular-nums;
    }
  `,
  template: `
    <a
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
  readonly event = input.required<EventEntry>();
  protected readonly bucket = AppConstants.BUCKET;
}
