/*
 * Shows the saved hosts and the newly added ones as two lists of chips, above a picker for finding
 * more. It keeps no list of its own: chips and picker report what the user does, the store acts on
 * it, and the changed lists come back through the inputs. Removing a saved host goes through a
 * method here because it ends with a toast; the other actions go straight to the store.
 */
import { Component, type Signal, inject, input } from '@angular/core';
import type { UserSearchResult } from '@kernel/records/user';
import type { Outcome } from '@kernel/requests/with-requests';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { type ChosenUser, UserChipsComponent } from './user-chips.component';
import { UserPickerComponent } from './user-picker.component';

/**
 * The part of a store that this field needs. Any store with these members fits, without naming
 * this interface.
 */
interface HostsStore {
  readonly hostsSearchResult: Signal<readonly UserSearchResult[]>;
  /**
   * 'hosts' is asked for the picker's search, 'removal' for taking out a saved host, which
   * disables the chips of the saved hosts meanwhile.
   */
  isLoading(name: 'hosts' | 'removal'): boolean;
  searchHosts(query: string): void;
  addHost(user: UserSearchResult): void;
  removeNewHost(id: number): void;
  /**
   * Unlike removeNewHost, this is asynchronous and reports its result through the outcome.
   */
  removeHost(id: number, outcome: Outcome<void>): Promise<void>;
}

/** Who runs a jam or an event. New hosts wait for the save; one who leaves does so at once. */
@Component({
  selector: 'qg-hosts-field',
  imports: [ExplainedFieldComponent, UserChipsComponent, UserPickerComponent],
  template: `
    <qg-explained-field
      label="Add more hosts"
      i18n-label="@@ui-kit.hosts"
      info="Search users and add them as hosts so they will be able to help with moderation and edition"
      i18n-info="@@ui-kit.hosts.info"
    >
      @if (hosts().length) {
        <qg-user-chips
          [users]="hosts()"
          [removeLabel]="removeLabel"
          [disabled]="store().isLoading('removal')"
          (removed)="removeHost($event)"
        />
      }
      @if (newHosts().length) {
        <qg-user-chips
          [users]="newHosts()"
          [removeLabel]="removeLabel"
          [areUnsaved]="areUnsaved()"
          (removed)="store().removeNewHost($event)"
        />
      }
      <qg-user-picker
        [results]="store().hostsSearchResult()"
        [isLoading]="store().isLoading('hosts')"
        (searched)="store().searchHosts($event)"
        (picked)="store().addHost($event)"
      />
    </qg-explained-field>
  `,
})
export class HostsFieldComponent {
  readonly store = input.required<HostsStore>();
  readonly hosts = input.required<readonly ChosenUser[]>();
  readonly newHosts = input.required<readonly ChosenUser[]>();
  /** Of a jam or an event that exists, the new ones stand out. */
  readonly areUnsaved = input(true);

  /**
   * Both lists share this label.
   */
  protected readonly removeLabel = $localize`:@@ui-kit.hosts.remove:Remove host`;
  private readonly toasts = inject(ToastService);

  protected removeHost(id: number): void {
    // Nothing waits for the promise, hence the void. The toast hangs on onSuccess alone, so it
    // doesn't appear merely because the request was sent.
    void this.store().removeHost(id, {
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@ui-kit.hosts.removed:Host removed from jam`),
    });
  }
}
