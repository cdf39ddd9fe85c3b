/*
 * Shows the saved hosts and the newly picked ones as two rows of chips, with a search for more
 * below them. Both rows look alike but lead to different methods: a saved host is removed through
 * the backend, a new one just leaves the local list. Picking a search result adds to that second
 * row.
 */
import { Component, inject } from '@angular/core';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { EditEventStore } from './edit-event.store';

/** Who looks after the event. New hosts wait for the save; a removed one goes at once. */
@Component({
  selector: 'app-event-hosts',
  imports: [ExplainedFieldComponent, UserChipsComponent, UserPickerComponent],
  template: `
    <qg-explained-field
      label="Add more hosts"
      i18n-label="@@events.hosts"
      info="Search users and add them as hosts so they will be able to help with moderation and edition"
      i18n-info="@@events.hosts.help"
    >
      @let hosts = store.event()?.hosts ?? [];
      @if (hosts.length) {
        <qg-user-chips
          [users]="hosts"
          [removeLabel]="removeLabel"
          [disabled]="store.isLoading('hosts')"
          (removed)="removeHost($event)"
        />
      }
      @if (store.eventHosts().length) {
        <qg-user-chips
          [users]="store.eventHosts()"
          [removeLabel]="removeLabel"
          [areUnsaved]="true"
          (removed)="store.removeNewHost($event)"
        />
      }
      <qg-user-picker
        [results]="store.hostsSearchResult()"
        [isLoading]="store.isLoading('hosts')"
        (searched)="store.searchHosts($event)"
        (cleared)="store.clearHostsSearch()"
        (picked)="store.addHost($event)"
      />
    </qg-explained-field>
  `,
})
export class EventHostsComponent {
  /**
   * Not provided here, so a parent has to provide it; the hosts picked here are then in the store
   * that saves the event.
   */
  protected readonly store = inject(EditEventStore);
  private readonly toasts = inject(ToastService);
  protected readonly removeLabel = $localize`:@@events.hosts.remove:Remove host`;

  protected removeHost(hostId: number): void {
    // The store takes the host out of its event before it calls onSuccess, so the chip is gone by
    // the time the toast appears.
    void this.store.removeHost(hostId, {
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@events.hosts.removed:Host removed from jam`),
    });
  }
}
