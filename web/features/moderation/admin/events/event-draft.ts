import { Injectable, inject } from '@angular/core';
import {
  type AsyncValidatorFn,
  FormControl,
  NonNullableFormBuilder,
  type ValidatorFn,
  Validators,
} from '@angular/forms';
import type { EventField } from '@kernel/events/event-fields';
import { kebabCaseValidator, linkValidator } from '@kernel/forms/control-validators';
import { endAfterStartValidator } from '@kernel/forms/group-validators';
import { RecordForm } from '@kernel/forms/record-form';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { CheckIfEventUrlExistsQuery } from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { AdminPanelStore, type EventHost } from '../admin-panel.store';
import { lookAfterDraft } from '../forms/look-after-draft';
import { catchError, from, map, of, switchMap, timer } from 'rxjs';

/** The value of the country list's first choice. */
export const NO_COUNTRY = 'null';

/** In milliseconds, after the last key. */
const PAUSE = 300;
const KEY_LENGTH = 10;

/** Letters that nobody guesses, for the developers whom the hosts invite. */
function newEventKey(): string {
  const numbers = crypto.getRandomValues(new Uint8Array(KEY_LENGTH));
  return Array.from(numbers, (number) => String.fromCharCode(97 + (number % 26))).join('');
}

/** The typed text becomes an address word by itself, unless it holds other signs. */
const addressValidator: ValidatorFn = ({ value }) =>
  kebabCaseValidator(new FormControl(toKebabCase(value)));

/** Gives `urlInvalid` for an address that another event has; one that can't be checked passes. */
const freeAddressValidator =
  (queryBus: QueryBus): AsyncValidatorFn =>
  ({ value }) =>
    timer(PAUSE).pipe(
      switchMap(() =>
        from(queryBus.execute(new CheckIfEventUrlExistsQuery({ url: toKebabCase(value) }))),
      ),
      map(({ doesExist }) => (doesExist ? { urlInvalid: true } : null)),
      catchError(() => of(null)),
    );

/** A new event while it is filled in. The page keeps it when another of its views is opened. */
@Injectable()
export class EventDraft {
  private readonly store = inject(AdminPanelStore);
  attempt = nameAttempt();
  readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      name: ['', Validators.required],
      description: ['', Validators.required],
      url: ['', [Validators.required, addressValidator], freeAddressValidator(inject(QueryBus))],
      primaryColor: ['#0d0d0f', Validators.required],
      secondaryColor: ['#0d6a97', Validators.required],
      startDate: [null as Date | null],
      endDate: [null as Date | null],
      eventKey: [newEventKey(), Validators.required],
      twitterLink: ['', linkValidator],
      instagramLink: ['', linkValidator],
      webLink: ['', linkValidator],
      country: [NO_COUNTRY],
      icon: [null as File | null, Validators.required],
      banner: [null as File | null, Validators.required],
      homeBanner: [null as File | null, Validators.required],
    } satisfies Record<EventField, unknown>).controls,
    endAfterStartValidator('startDate', 'endDate'),
  );

  constructor() {
    lookAfterDraft(
      {
        changes: () => {
          const changes = this.form.changes();
          const hosts = this.store.eventHosts();
          return hosts.length && Object.keys(changes).length ? { ...changes, hosts } : changes;
        },
        patchValue: ({ hosts = [], ...fields }: { readonly hosts?: readonly EventHost[] }) => {
          this.form.patchValue(fields);
          for (const host of hosts.toReversed()) this.store.addHost(host);
        },
      },
      'new-event',
      this,
    ).restore();
  }
}
