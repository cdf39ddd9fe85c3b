import { FormControl, Validators } from '@angular/forms';
import type { EventField } from '@kernel/events/event-fields';
import {
  kebabCaseValidator,
  linkValidator,
  notBlankValidator,
} from '@kernel/forms/control-validators';
import { endAfterStartValidator } from '@kernel/forms/group-validators';
import { RecordForm } from '@kernel/forms/record-form';
import type { Event } from '@kernel/records/event';
import type { EventProps } from './edit-event.store';

/** The value of the country list's first choice. */
export const NO_COUNTRY = 'null';

const required = [Validators.required, notBlankValidator];

const text = (value = '', validators = [] as typeof required) =>
  new FormControl(value, { nonNullable: true, validators });

const BLOCKS = /<(p|div|ul|ol|h[1-6]|blockquote|pre|table)\b/i;

/** Staff type an event's first description as plain text: the editor would lose its lines. */
const withLines = (html: string) => (BLOCKS.test(html) ? html : html.replace(/\r?\n/g, '<br>'));

const dateOf = (stored: string | null | undefined) => (stored ? new Date(stored) : null);

/** What the form shows of an event. */
export const fieldsOf = (event: Event) => ({
  name: event.name,
  description: withLines(event.description),
  url: event.url,
  eventKey: event.eventKey ?? '',
  primaryColor: event.primaryColor,
  secondaryColor: event.secondaryColor,
  country: event.country || NO_COUNTRY,
  webLink: event.webLink ?? '',
  instagramLink: event.instagramLink ?? '',
  twitterLink: event.twitterLink ?? '',
  startDate: dateOf(event.startDate),
  endDate: dateOf(event.endDate),
});

/** What can be changed about an event, apart from its pictures and hosts. */
export class EventForm extends RecordForm<ReturnType<typeof controls>> {
  constructor() {
    super(controls(), endAfterStartValidator('startDate', 'endDate'));
  }

  /** Shows the event as it is stored now. What the user has changed stays. */
  patchForm(event: Event): void {
    this.follow(fieldsOf(event));
  }

  /** What the user has changed; null stands for what has been emptied. */
  getModifiedValues(): EventProps {
    const changes = Object.entries(this.changes()).map(([name, value]) => [
      name,
      value instanceof Date ? value.toISOString() : value === NO_COUNTRY ? null : value || null,
    ]);
    return Object.fromEntries(changes) as EventProps;
  }
}

const controls = () =>
  ({
    name: text('', required),
    description: text(),
    url: text('', [...required, kebabCaseValidator]),
    eventKey: text('', required),
    primaryColor: text('#0d0d0f'),
    secondaryColor: text('#0d6a97'),
    country: text(NO_COUNTRY),
    webLink: text('', [linkValidator]),
    instagramLink: text('', [linkValidator]),
    twitterLink: text('', [linkValidator]),
    startDate: new FormControl<Date | null>(null),
    endDate: new FormControl<Date | null>(null),
  }) satisfies Record<Exclude<EventField, 'icon' | 'banner' | 'homeBanner'>, FormControl>;
