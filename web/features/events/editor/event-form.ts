import { FormControl, FormGroup, Validators } from '@angular/forms';
import { kebabCaseValidator, notBlankValidator } from '@kernel/forms/control-validators';
import type { Event } from '@kernel/records/event';
import type { EventProps } from './edit-event.store';

/** The value of the country list's first choice. */
export const NO_COUNTRY = 'null';

const required = [Validators.required, notBlankValidator];

const text = (value = '', validators = [] as typeof required) =>
  new FormControl(value, { nonNullable: true, validators });

/** Dates are compared as pickers show them: to the minute. */
const minuteOf = (date: Date | null) => date && Math.floor(date.getTime() / 60_000);

const dateOf = (stored: string | null | undefined) => (stored ? new Date(stored) : null);

/** What can be changed about an event, apart from its pictures and hosts. */
export class EventForm extends FormGroup<ReturnType<typeof controls>> {
  private saved: { readonly startDate: Date | null; readonly endDate: Date | null } = {
    startDate: null,
    endDate: null,
  };

  constructor() {
    super(controls());
    for (const name of ['startDate', 'endDate'] as const) {
      const control = this.controls[name];
      // Pickers report what is written into them, and a date may be chosen back.
      control.valueChanges.subscribe((date) => {
        if (minuteOf(date) === minuteOf(this.saved[name])) control.markAsPristine();
      });
    }
  }

  patchForm(event: Event): void {
    this.saved = { startDate: dateOf(event.startDate), endDate: dateOf(event.endDate) };
    this.reset({
      name: event.name,
      description: event.description,
      url: event.url,
      eventKey: event.eventKey ?? '',
      primaryColor: event.primaryColor,
      secondaryColor: event.secondaryColor,
      country: event.country || NO_COUNTRY,
      webLink: event.webLink ?? '',
      instagramLink: event.instagramLink ?? '',
      twitterLink: event.twitterLink ?? '',
      ...this.saved,
    });
  }

  /** What the user has changed; null stands for what has been emptied. */
  getModifiedValues(): EventProps {
    const changes = Object.entries(this.controls)
      .filter(([, { dirty }]) => dirty)
      .map(([name, { value }]) => [
        name,
        value instanceof Date ? value.toISOString() : value === NO_COUNTRY ? null : value || null,
      ]);
    return Object.fromEntries(changes) as EventProps;
  }
}

const controls = () => ({
  name: text('', required),
  description: text(),
  url: text('', [...required, kebabCaseValidator]),
  eventKey: text('', required),
  primaryColor: text('#0d0d0f'),
  secondaryColor: text('#0d6a97'),
  country: text(NO_COUNTRY),
  webLink: text(),
  instagramLink: text(),
  twitterLink: text(),
  startDate: new FormControl<Date | null>(null),
  endDate: new FormControl<Date | null>(null),
});
