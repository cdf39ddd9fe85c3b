/*
 * Shows the form for a new event and sends it through the panel's store. The form and the name of
 * the attempt belong to `EventDraft`; this component turns the raw values into a record and, after
 * a success, settles the form and renews the attempt. `created` then holds the address of the new
 * event.
 */
import { Component, LOCALE_ID, inject, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { COUNTRIES } from '@kernel/environment/countries';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { DatePickerComponent } from '@ui-kit/date-picker/date-picker.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { linkError } from '@ui-kit/field/link-error';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { AdminPanelStore } from '../admin-panel.store';
import { FilePickerComponent } from '../forms/file-picker.component';
import { EventDraft, NO_COUNTRY } from './event-draft';

@Component({
  selector: 'app-create-event',
  imports: [
    ColorPickerInputComponent,
    DatePickerComponent,
    DropdownComponent,
    FieldComponent,
    FilePickerComponent,
    LoaderComponent,
    ReactiveFormsModule,
    RouterLink,
    UserChipsComponent,
    UserPickerComponent,
  ],
  styleUrls: ['../forms/new-record.css', './create-event.component.css'],
  templateUrl: './create-event.component.html',
})
export class CreateEventComponent {
  protected readonly store = inject(AdminPanelStore);
  private readonly draft = inject(EventDraft);
  protected readonly form = this.draft.form;
  protected readonly linkError = linkError;
  /** The address of the event that was made last. */
  protected readonly created = signal('');

  private readonly locale = inject(LOCALE_ID);
  /**
   * Compared by the rules of the app's locale, since comparing code units would put "Åland" after
   * "Zambia".
   */
  protected readonly countriesDropdownData = [
    { label: $localize`:@@administration.event.country:Select country`, value: NO_COUNTRY },
    ...COUNTRIES.map(({ code, name }) => ({ label: name, value: code })),
  ].sort((a, b) => a.label.localeCompare(b.label, this.locale));

  /** The word by which the event's page will be found. */
  protected address(): string {
    // The draft's validators convert the typed text in the same way, so the address that they
    // check is the one that is sent.
    return toKebabCase(this.form.controls.url.value);
  }

  protected createNewEvent(): void {
    const fields = this.form.getRawValue();
    // These fields need converting before they are sent, for the form holds null or `NO_COUNTRY`
    // where the record wants undefined, and dates as `Date` objects. The other texts go as typed,
    // except `url`, which is overwritten below.
    const { country, startDate, endDate, icon, banner, homeBanner, ...texts } = fields;
    const url = this.address();
    // Cleared before sending, so that a failed save doesn't leave the former event's address on
    // show.
    this.created.set('');
    void this.store.createEvent(
      {
        ...texts,
        url,
        country: country === NO_COUNTRY ? undefined : country,
        startDate: startDate?.toISOString(),
        endDate: endDate?.toISOString(),
        icon: icon ?? undefined,
        banner: banner ?? undefined,
        homeBanner: homeBanner ?? undefined,
        attempt: this.draft.attempt,
      },
      {
        onSuccess: () => {
          // Settles what was sent, not what the form holds by now, as the administrator may have
          // typed on meanwhile.
          this.form.settle(fields);
          // Renewed only after a success: a repeat after a failure carries the same name, while
          // the next event gets its own.
          this.draft.attempt = nameAttempt();
          this.created.set(url);
        },
      },
    );
  }
}
