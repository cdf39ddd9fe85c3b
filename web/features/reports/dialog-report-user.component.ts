/*
 * Lets the user report another user for one of four reasons and sends that reason with the
 * reported user's id. ReportReasonsComponent draws the buttons and runs send; when that rejects,
 * explain turns the error into a toast title and text. Two failures have their own wording here: a
 * banned reporter and a repeated report.
 */
import { Component, inject, input } from '@angular/core';
import { ReportUserUseCase } from '@backend/reports/reports.use-cases';
import { BannedReporterError, UserAlreadyReportedError } from '@kernel/errors/domain-errors';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { type Explanation, type Reason, ReportReasonsComponent } from './report-reasons.component';
import { ALREADY_REPORTED } from './texts';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'report-user-dialog',
  imports: [ReportReasonsComponent],
  template: `
    <app-report-reasons
      title="Report user"
      i18n-title="@@reports.user.title"
      prompt="Please, tell us why are you reporting this user."
      i18n-prompt="@@reports.user.prompt"
      [dialog]="dialog()"
      [reasons]="reasons"
      [send]="send"
      [explain]="explain"
    />
  `,
})
export class DialogReportUser {
  readonly userId = input.required<number>();
  readonly dialog = input.required<DialogComponent>();

  private readonly reportUser = inject(ReportUserUseCase);

  /**
   * The label follows the locale, but reason is the text that gets sent, so editing a reason
   * changes what the back end receives and not what the user sees.
   */
  protected readonly reasons: readonly Reason[] = [
    {
      label: $localize`:@@reports.user.fake:This is a fake account`,
      reason: 'This is a fake account',
    },
    {
      label: $localize`:@@reports.user.offensive:This user has offensive/inappropiate nick, description or profile photo`,
      reason: 'This user has offensive/inappropiate nick, description or profile photo',
    },
    { label: $localize`:@@reports.user.bot:This user is a bot`, reason: 'This user is a bot' },
    {
      label: $localize`:@@reports.user.inappropiate:This user is uploading inappropiate content`,
      reason: 'This user is uploading inappropiate content',
    },
  ];

  /**
   * Passed to the child as a plain function value, which works because the arrow function captures
   * this.
   */
  protected readonly send = (reason: string) =>
    this.reportUser.execute({ userId: this.userId(), reason });

  /**
   * Matches by class, so the use case must reject with these very error types for the special
   * wording to appear.
   */
  protected readonly explain = (error: Error): Explanation | undefined => {
    if (error instanceof BannedReporterError) {
      return {
        title: $localize`:@@reports.banned.title:You are banned`,
        text: $localize`:@@reports.banned.text:Banned users are not able to create reports`,
      };
    }
    if (error instanceof UserAlreadyReportedError) {
      return {
        title: ALREADY_REPORTED,
        text: $localize`:@@reports.user.duplicate:You already reported this user!`,
      };
    }
    // Not a failure this dialog can put into words, so the child falls back to toasts.failure with
    // the error itself.
    return undefined;
  };
}
