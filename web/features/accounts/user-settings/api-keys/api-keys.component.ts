import { DatePipe } from '@angular/common';
import { Component, LOCALE_ID, inject } from '@angular/core';
import { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { UserSettingsStore } from '../user-settings.store';

/** The keys with which tools act for the user. */
@Component({
  selector: 'app-api-keys',
  imports: [DatePipe, TimeAgoPipe],
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
      table-layout: fixed;
    }

    th,
    td {
      padding: var(--space-2) var(--space-1);
      border-bottom: 1px solid var(--color-line);
      text-align: left;
    }

    th {
      color: var(--color-text-faint);
      font-size: var(--text-sm);
      font-weight: 500;
    }

    td:first-child {
      overflow: hidden;
      font-family: var(--font-code);
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    td:last-child {
      width: 5.5rem;
      padding-inline: 0;
      text-align: right;
    }
  `,
  template: `
    <h2 i18n="@@accounts.apiKeys.title">API Keys</h2>
    <table>
      <thead>
        <tr>
          <th i18n="@@accounts.apiKeys.key">Key</th>
          <th i18n="@@accounts.apiKeys.createdAt">Created at</th>
          <th i18n="@@accounts.apiKeys.expires">Expires</th>
          <td></td>
        </tr>
      </thead>
      <tbody>
        @for (key of store.apiKeys(); track key.apiKey) {
          <tr>
            <td [title]="key.apiKey">{{ key.apiKey }}</td>
            <td>{{ key.createdAt | date: 'mediumDate' }}</td>
            <td>
              @if (key.expiresAt; as expiresAt) {
                {{ startOfDay(expiresAt) | timeago: locale }}
              } @else {
                <ng-container i18n="@@accounts.apiKeys.never">Never</ng-container>
              }
            </td>
            <td>
              <button
                type="button"
                class="button button--small"
                (click)="deleteApiKey(key.apiKey)"
                i18n="@@accounts.apiKeys.delete"
              >
                Delete
              </button>
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class ApiKeysComponent {
  protected readonly store = inject(UserSettingsStore);
  protected readonly locale = inject(LOCALE_ID);
  private readonly toasts = inject(ToastService);

  protected startOfDay(date: Date): Date {
    return new Date(date.getFullYear(), date.getMonth(), date.getDate());
  }

  deleteApiKey(apiKey: string): void {
    void this.store.deleteApiKey(apiKey, {
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@accounts.apiKeys.deleted:Api key deleted correctly`,
        ),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
