/*
 * Lays out the icon, which links back to the event, beside content given by the page. What is
 * marked with the attribute "actions" goes to the end, and the rest goes into the words. Until the
 * event is there, an empty box with the icon's class holds its place, so the words do not shift
 * when the picture comes.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Event } from '@kernel/records/event';

/** The top of a page on which an event is managed: the way back to it, a title and what stands beside it. */
@Component({
  selector: 'app-event-head',
  imports: [RouterLink],
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-4) var(--space-5);
      margin-bottom: var(--space-5);
    }

    .icon {
      display: block;
      width: 150px;
      height: 150px;
      border-radius: var(--radius-md);
      object-fit: cover;
    }

    .words {
      flex: 1 1 16rem;
      overflow-wrap: anywhere;
    }

    @media (max-width: 599px) {
      .icon {
        width: 96px;
        height: 96px;
      }
    }
  `,
  template: `
    @if (event(); as event) {
      <a [routerLink]="['/events', event.url]">
        <img
          class="icon"
          [src]="bucket + '/events/' + event.id + '/' + event.icon"
          [alt]="event.name + ' icon'"
          width="150"
          height="150"
        />
      </a>
    } @else {
      <div class="icon skeleton"></div>
    }
    <div class="words"><ng-content /></div>
    <ng-content select="[actions]" />
  `,
})
export class EventHeadComponent {
  /**
   * Has to be bound, but may be undefined while the event is loading.
   */
  readonly event = input.required<Event | undefined>();
  protected readonly bucket = AppConstants.BUCKET;
}
