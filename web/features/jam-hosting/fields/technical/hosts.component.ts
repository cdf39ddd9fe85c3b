/*
 * Lists the hosts of a jam in two rows of chips and lets more be picked by search. The store holds
 * both rows: the stored hosts, whose removal is a request, and the newly picked ones, which are
 * taken off through another method of the store. The picker reports what is searched, cleared or
 * picked straight to the store, and the rows follow from its signals. New hosts are marked as
 * unsaved only if the jam has an id.
 */
import { Component, inject } from '@angular/core';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { UserChipsComponent } from '@ui-kit/user-picker/user-chips.component';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { JamFieldsStore } from '../jam-fields.store';

/** Who runs a jam. New hosts wait for the save; one who leaves does so at once. */
@Component({
  selector: 'app-jam-hosts',
  imports: [ExplainedFieldComponent, UserChipsComponent, UserPickerComponent],
  template: `
    <qg-explained-field
      label="Add more hosts"
      i18n-label="@@jam-hosting.hosts"
      info="Search users and add them as hosts so they will be able to help with moderation and edition"
      i18n-info="@@jam-hosting.hosts.info"
    >
      @if (store.hosts().length) {
        <qg-user-chips
          [users]="store.hosts()"
          [removeLabel]="removeLabel"
          [disabled]="store.isLoading('removal')"
          (removed)="removeHost($event)"
        />
      }
      @if (store.jamHosts().length) {
        <qg-user-chips
          [users]="store.jamHosts()"
          [removeLabel]="removeLabel"
          [areUnsaved]="!!store.jamId()"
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
export class JamHostsComponent {
  protected readonly store = inject(JamFieldsStore);
  protected readonly removeLabel = $localize`:@@jam-hosting.hosts.remove:Remove host`;
  private readonly toasts = inject(ToastService);

  /**
   * Used for the stored hosts alone. Their chips are disabled while a removal is running, so a
   * second one cannot be started from them meanwhile.
   */
  protected removeHost(id: number): void {
    void this.store.removeHost(id, {
      onSuccess: () =>
        this.toasts.success(SUCCESS, $localize`:@@jam-hosting.hosts.removed:Host removed from jam`),
    });
  }
}
