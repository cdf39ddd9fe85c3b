import { Component, computed, inject, input, output } from '@angular/core';
import type { Hooks } from '@kernel/domain/hooks';
import type { BanLength } from '@kernel/ports/reports.service';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { PagedListComponent } from '../lists/paged-list.component';
import type { PanelTexts } from '../reviews/panel-texts';
import { DecisionStore } from './decision.store';
import { ReasonFormComponent } from './reason-form.component';

/**
 * Bans a user for a report, which goes with it; for a reported comment, the comment goes too.
 * Needs the `DecisionStore` of its dialog.
 */
@Component({
  selector: 'app-user-ban',
  imports: [ReasonFormComponent],
  template: `
    <app-reason-form
      placeholder="Why this user will be banned"
      i18n-placeholder="@@moderation.userBan.placeholder"
      [dialog]="dialog()"
      [subject]="'user ' + report().user.id"
      [title]="title()"
      [action]="commentReport() ? withComment : userOnly"
      [isLoading]="store.state() === 'loading'"
      [maxLength]="320"
      (confirmed)="ban($event)"
    >
      <ng-content />
    </app-reason-form>
  `,
})
export class UserBanComponent {
  readonly dialog = input.required<DialogComponent>();
  readonly title = input.required<string>();
  readonly until = input.required<BanLength>();
  /** What the moderator reads in the end. */
  readonly done = input.required<PanelTexts['permanentlyBanned']>();
  // One of the two is given.
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();
  /** The number of the report. */
  readonly userBanned = output<number>();

  protected readonly store = inject(DecisionStore);
  private readonly toasts = inject(ToastService);
  /** The list in which the report stands. */
  private readonly place = inject(PagedListComponent, { optional: true });

  protected readonly report = computed(() => (this.userReport() ?? this.commentReport())!);

  protected readonly userOnly = $localize`:@@moderation.userBan.user:Ban user`;
  protected readonly withComment = $localize`:@@moderation.userBan.comment:Delete comment and ban user`;

  protected ban(reason: string): void {
    const { id, user } = this.report();
    void this.store.banUser(
      { userId: user.id, reason, until: this.until() },
      (step) => this.place?.list().whileThere(id, step) ?? step(),
      {
        onSuccess: () => this.settleReport(),
        onError: (error) => this.toasts.failure(error),
      },
    );
  }

  private settleReport(): void {
    const commentReport = this.commentReport();
    const { id } = this.report();
    const hooks: Hooks = {
      onSuccess: () => this.end(id),
      onError: (error) => this.toasts.failure(error),
    };
    if (commentReport) {
      // The report goes last: without it nobody would find the comment again.
      void this.store.deleteUserComment(commentReport, {
        ...hooks,
        onSuccess: () => void this.store.deleteGameCommentReport(id, hooks),
      });
    } else void this.store.deleteUserReport(id, hooks);
  }

  private end(reportId: number): void {
    const { title, text } = this.done();
    this.toasts.success(title, text);
    this.userBanned.emit(reportId);
    this.dialog().close();
  }
}
