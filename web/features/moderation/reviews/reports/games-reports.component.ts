/*
 * Lists the reported games page by page and lets staff discard a report or ban the game. The
 * review store supplies the rows and their busy state, and the panel's texts supply the label of
 * the total and whether there is a search, so panels with other wording can share the page. A
 * discard is settled inside the store, whereas a ban is carried out by the dialog, which leaves it
 * to this template to update the list.
 */
import { Component, inject } from '@angular/core';
import { LucideShield } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogBanGameMod } from '../../dialogs/dialog-ban-game-mod.component';
import { PagedListComponent } from '../../lists/paged-list.component';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { PANEL_TEXTS } from '../panel-texts';
import { ReviewStore } from '../review.store';
import { ReportCardComponent } from './report-card.component';

/**
 * Rows are known by report, not by game: for report 7 on game 12 the busy check and the trouble
 * line use 7, and the dialog gets both numbers. The value of gameBanned goes to dropRow, so it has
 * to be the report's id as well. dropRow takes out one row; other reports of the same game are
 * left to the reload that follows.
 */
@Component({
  selector: 'app-games-reports',
  imports: [
    DialogBanGameMod,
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
    <app-paged-list
      [list]="store.gameReports"
      [total]="texts.totalGameReports"
      [isSearchable]="texts.isSearchable"
    >
      <div class="rows">
        @for (report of store.gameReports.rows(); track report.id) {
          <app-report-card
            [report]="report"
            [name]="report.game.title"
            [picture]="bucket + '/games/' + (report.game.cover | srcset: 'small')"
            [link]="['/games', report.game.id]"
            [bannedSince]="report.game.bannedSince"
          >
            <div class="button-row">
              <button
                type="button"
                class="button button--small"
                [disabled]="store.gameReports.busyRows().has(report.id)"
                (click)="store.deleteGameReport(report.id)"
              >
                DISCARD REPORT
              </button>
              <button
                type="button"
                class="button button--small button--danger"
                [disabled]="store.gameReports.busyRows().has(report.id)"
                (click)="banGameDialog.open()"
              >
                <svg lucideShield [size]="16"></svg>
                BAN GAME
              </button>
            </div>
            <app-row-trouble [list]="store.gameReports" [row]="report.id" />
            <qg-dialog #banGameDialog width="500px">
              <ban-game-dialog-mod
                [dialog]="banGameDialog"
                [data]="{ reportId: report.id, gameId: report.game.id }"
                (gameBanned)="store.gameReports.dropRow($event); store.gameReports.reload()"
              />
            </qg-dialog>
          </app-report-card>
        }
      </div>
    </app-paged-list>
  `,
})
export class GamesReportsComponent {
  protected readonly store = inject(ReviewStore);
  protected readonly texts = inject(PANEL_TEXTS);
  /**
   * Start of a picture's address: the template adds /games/ and what the srcset pipe makes of the
   * cover for the small size.
   */
  protected readonly bucket = AppConstants.BUCKET;
}
