/*
 * Lists the bug reports, with a button to delete them. Rows, busy marks and troubles are read from
 * store.bugsReports, so the component keeps nothing itself. A click hands the report's id to the
 * store; as long as that id is among the busy rows the button is disabled, and a trouble kept
 * under the same id appears below the row.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideX } from '@ui-kit/icons';
import { FoldedTextComponent } from '../../lists/folded-text.component';
import { PagedListComponent } from '../../lists/paged-list.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { ModerationPanelStore } from '../moderation-panel.store';

/**
 * The row is a grid of five columns. A report without a sender still puts an empty span there, or
 * else the date and the button would each move one column to the left. The trouble spans the full
 * width and so gets a line of its own. On narrow screens the text and the button share the first
 * line, and number, sender and date the second. A sender '17' is shown as 'User 17', while 'nova'
 * stands alone.
 */
@Component({
  selector: 'app-bugs-reports',
  imports: [FoldedTextComponent, LucideX, PagedListComponent, RouterLink, RowTroubleComponent],
  styles: `
    ul {
      display: grid;
      gap: var(--space-2);
      margin: 0;
      padding: 0;
      list-style: none;
    }

    li {
      display: grid;
      grid-template-columns: 3rem 1fr auto auto auto;
      align-items: center;
      gap: var(--space-1) var(--space-4);
      padding: var(--space-2) var(--space-4);
    }

    app-row-trouble {
      grid-column: 1 / -1;
    }

    .id,
    time {
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    @media (max-width: 760px) {
      li {
        grid-template-columns: auto 1fr auto 1.5rem;
      }

      .bug {
        grid-row: 1;
        grid-column: 1 / 4;
      }

      .id {
        grid-row: 2;
      }

      time {
        grid-column: 3 / 5;
      }

      button {
        grid-row: 1;
        grid-column: 4;
        place-self: start end;
        margin: calc(-1 * var(--space-2)) calc(-1 * var(--space-3)) 0 0;
      }
    }
  `,
  template: `
    <app-paged-list [list]="store.bugsReports" [isSearchable]="false">
      <ul>
        @for (report of store.bugsReports.rows(); track report.id) {
          <li class="card">
            <span class="id">#{{ report.id }}</span>
            <app-folded-text class="bug">{{ report.bug }}</app-folded-text>
            @if (report.reporter) {
              <a [routerLink]="['/profile', report.reporter]">
                @if (isNumber(report.reporter)) {
                  <ng-container i18n="@@moderation.bugs.user">User</ng-container>
                }
                {{ report.reporter }}
              </a>
            } @else {
              <span></span>
            }
            <time>{{ report.date }}</time>
            <button
              type="button"
              class="button button--icon button--quiet"
              aria-label="Delete"
              [disabled]="store.bugsReports.busyRows().has(report.id)"
              (click)="store.deleteBugReport(report.id)"
            >
              <svg lucideX [size]="20"></svg>
            </button>
            <app-row-trouble [list]="store.bugsReports" [row]="report.id" />
          </li>
        }
      </ul>
    </app-paged-list>
  `,
})
export class BugsReportsComponent {
  protected readonly store = inject(ModerationPanelStore);

  /** Senders without an address word of their own are named by their number. */
  protected readonly isNumber = (sender: string) => /^\d+$/.test(sender);
}
