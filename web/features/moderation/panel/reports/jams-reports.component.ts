/*
 * Lists the reported jams page by page, each as a card with two ways out: discarding the report or
 * banning the jam. Rows, busy state and trouble come from the store's jamReports list, so the
 * component keeps no state of its own. Discarding goes straight to the store. Banning opens the
 * row's own dialog, and once that announces the ban the row is dropped and the list reloaded.
 */
import { Component, inject } from '@angular/core';
import { LucideShield } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogBanJamMod } from '../../dialogs/dialog-ban-jam-mod.component';
import { PagedListComponent } from '../../lists/paged-list.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { ModerationPanelStore } from '../moderation-panel.store';
import { ReportCardComponent } from '../../reviews/reports/report-card.component';

/**
 * The name banJamDialog is scoped to one turn of the loop, so a button opens the dialog of its own
 * row. Both buttons are disabled while busyRows holds the report's id, which keeps a second action
 * on the same report from being started here. After a ban the row goes first and the reload
 * follows, so the settled report leaves the page without waiting for the new rows.
 */
@Component({
  selector: 'app-jams-reports',
  imports: [
    DialogBanJamMod,
    DialogComponent,
    LucideShield,
    PagedListComponent,
    ReportCardComponent,
    RowTroubleComponent,
    SrcsetPipe,
  ],
  styles: `
    .rows {
      display: grid;
      gap: var(--space-4);
    }
  `,
  template: `
    <app-paged-list [list]="store.jamReports">
      <div class="rows">
        @for (report of store.jamReports.rows(); track report.id) {
          <app-report-card
            [report]="report"
            [name]="report.jam.name"
            [picture]="bucket + '/jams/' + (report.jam.icon | srcset: 'small')"
            [link]="['/jams', report.jam.id]"
            [bannedSince]="report.jam.bannedSince"
          >
            <div class="button-row">
              <button
                type="button"
                class="button button--small"
                [disabled]="store.jamReports.busyRows().has(report.id)"
                (click)="store.deleteJamReport(report.id)"
              >
                DISCARD REPORT
              </button>
              <button
                type="button"
                class="button button--small button--danger"
                [disabled]="store.jamReports.busyRows().has(report.id)"
                (click)="banJamDialog.open()"
              >
                <svg lucideShield [size]="16"></svg>
                BAN JAM
              </button>
            </div>
            <app-row-trouble [list]="store.jamReports" [row]="report.id" />
            <qg-dialog #banJamDialog width="500px">
              <ban-jam-dialog-mod
                [dialog]="banJamDialog"
                [data]="{ reportId: report.id, jamId: report.jam.id }"
                (jamBanned)="store.jamReports.dropRow($event); store.jamReports.reload()"
              />
            </qg-dialog>
          </app-report-card>
        }
      </div>
    </app-paged-list>
  `,
})
export class JamsReportsComponent {
  protected readonly store = inject(ModerationPanelStore);
  /**
   * Start of a picture's address: the template adds /jams/ and what the srcset pipe makes of the
   * icon for the small size.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
