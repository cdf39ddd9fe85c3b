/*
 * Offers to report or delete a comment, depending on who is looking. Deletion is only announced,
 * through `deleted`, and left to the parent. A report is dealt with here, in a dialog that is
 * created on demand and gets the comment's text, its id and its writer's id.
 */
import { Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { LucideEllipsis, LucideFlag, LucideTrash2 } from '@ui-kit/icons';
import type { Comment } from '@kernel/records/comment';
import { DialogReportComment } from '@features/reports/index';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { COMMENTS_STORE } from './store/comments-store';

/** What a signed-in visitor may do about a comment or a reply. */
@Component({
  selector: 'app-comment-menu',
  imports: [
    DialogComponent,
    DialogReportComment,
    LucideEllipsis,
    LucideFlag,
    LucideTrash2,
    MenuComponent,
  ],
  template: `
    <qg-menu #menu top="40px">
      <button
        slot="menuControls"
        type="button"
        class="button button--quiet button--icon"
        aria-label="Comment menu"
        i18n-aria-label="@@comments.menu"
        (click)="menu.toggleMenu()"
      >
        <svg lucideEllipsis [size]="20"></svg>
      </button>
      <div slot="menuContent">
        @if (!isOwn()) {
          <button type="button" class="menu-entry" (click)="report(); menu.close()">
            <svg lucideFlag [size]="18"></svg>
            <ng-container i18n="@@comments.report">Report</ng-container>
          </button>
        }
        @if (mayDelete()) {
          <button
            type="button"
            class="menu-entry menu-entry--danger"
            (click)="deleted.emit(); menu.close()"
          >
            <svg lucideTrash2 [size]="18"></svg>
            <ng-container i18n="@@comments.delete">Delete</ng-container>
          </button>
        }
      </div>
    </qg-menu>
    @if (isReported()) {
      <qg-dialog #dialog>
        <qg-report-comment-dialog
          [dialog]="dialog"
          [on]="store.commented.kind"
          [userId]="comment().user.id"
          [commentId]="comment().id"
          [comment]="comment().comment"
        />
      </qg-dialog>
    }
  `,
})
export class CommentMenuComponent {
  readonly comment = input.required<Comment>();
  readonly deleted = output<void>();

  protected readonly store = inject(COMMENTS_STORE);
  /**
   * One's own comment can't be reported, only deleted.
   */
  protected readonly isOwn = computed(
    () => this.store.commented.visitorId() === this.comment().user.id,
  );
  /**
   * Where `isKeptByVisitor` holds, comments by others can be deleted too, and the menu then shows
   * both entries. Elsewhere it shows just the report for them.
   */
  protected readonly mayDelete = computed(
    () => this.isOwn() || this.store.commented.isKeptByVisitor(),
  );

  /** A page has dozens of comments: only those that somebody reports get a dialog. */
  protected readonly isReported = signal(false);
  private readonly dialog = viewChild<DialogComponent>('dialog');
  /**
   * Takes the query itself and not its value, for there is no dialog yet when this field is set.
   */
  private readonly openDialog = dialogOpener(this.dialog);

  protected report(): void {
    // Has to be set for the dialog to exist at all; the template creates it with the next
    // rendering. Nothing sets it back, so a second report finds the same dialog again.
    this.isReported.set(true);
    this.openDialog();
  }
}
