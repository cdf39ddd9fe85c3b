import { Component, inject } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { ToastService } from '@kernel/toasts/toast.service';
import { InfoComponent } from '@ui-kit/field/info.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { UserPickerComponent } from '@ui-kit/user-picker/user-picker.component';
import { EditEventStore } from './edit-event.store';

/** Who looks after the event. New hosts wait for the save; a removed one goes at once. */
@Component({
  selector: 'app-event-hosts',
  imports: [InfoComponent, LucideX, SrcsetPipe, TooltipDirective, UserPickerComponent],
  styles: `
    :host {
      display: grid;
      align-content: start;
      gap: var(--space-2);
    }

    .label {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }

    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }

    .chip {
      border: 1px solid transparent;
    }

    .new {
      border-color: var(--color-success);
    }

    .chip img {
      border-radius: 50%;
    }

    .chip button {
      display: grid;
      place-items: center;
      width: 1.5rem;
      height: 1.5rem;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      color: var(--color-text-soft);
      cursor: pointer;
    }

    .chip button:hover {
      color: var(--color-danger);
    }
  `,
  template: `
    <span class="label">
      <span class="field-label" i18n="@@events.hosts">Add more hosts</span>
      <qg-info
        text="Search users and add them as hosts so they will be able to help with moderation and edition"
        i18n-text="@@events.hosts.help"
      />
    </span>
    @let hosts = store.event()?.hosts ?? [];
    @if (hosts.length || store.eventHosts().length) {
      <ul class="plain-list">
        @for (host of hosts; track host.id) {
          <li class="chip">
            <img [src]="pictures + (host.avatar | srcset: 'small')" alt="" width="24" height="24" />
            {{ host.name }}
            <button
              type="button"
              [tooltip]="removeLabel"
              [attr.aria-label]="removeLabel + ' ' + host.name"
              [disabled]="store.isLoading('hosts')"
              (click)="removeHost(host.id)"
            >
              <svg lucideX [size]="16"></svg>
            </button>
          </li>
        }
        @for (host of store.eventHosts(); track host.id) {
          <li class="chip new">
            <img [src]="pictures + (host.avatar | srcset: 'small')" alt="" width="24" height="24" />
            {{ host.nick }}
            <button
              type="button"
              [tooltip]="removeLabel"
              [attr.aria-label]="removeLabel + ' ' + host.nick"
              (click)="store.removeNewHost(host.id)"
            >
              <svg lucideX [size]="16"></svg>
            </button>
          </li>
        }
      </ul>
    }
    <qg-user-picker
      [results]="store.hostsSearchResult()"
      [isLoading]="store.isLoading('hosts')"
      (searched)="store.searchHosts($event)"
      (cleared)="store.clearHostsSearch()"
      (picked)="store.addHost($event)"
    />
  `,
})
export class EventHostsComponent {
  protected readonly store = inject(EditEventStore);
  private readonly toasts = inject(ToastService);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly removeLabel = $localize`:@@events.hosts.remove:Remove host`;

  protected removeHost(hostId: number): void {
    void this.store.removeHost(hostId, {
      onSuccess: () =>
        this.toasts.success(
          $localize`:@@events.success:Success`,
          $localize`:@@events.hosts.removed:Host removed from jam`,
        ),
    });
  }
}
