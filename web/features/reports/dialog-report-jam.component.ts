/*
 * Lets the user report a jam for one of four reasons and sends that reason with the jam's id. The
 * component holds no state of its own beyond its inputs: ReportReasonsComponent shows the
 * progress, raises the toasts and closes the dialog, and calls back into send and explain.
 */
import { Component, inject, input } from '@angular/core';
import { ReportJamUseCase } from '@backend/reports/reports.use-cases';
import { JamAlreadyReportedError } from '@kernel/errors/domain-errors';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { type Explanation, type Reason, ReportReasonsComponent } from './report-reasons.component';
import { ALREADY_REPORTED } from './texts';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'report-jam-dialog',
  imports: [ReportReasonsComponent],
  template: `
    <app-report-reasons
      title="Report jam"
      i18n-title="@@reports.jam.title"
      prompt="Please, tell us why are you reporting this jam."
      i18n-prompt="@@reports.jam.prompt"
      [dialog]="dialog()"
      [reasons]="reasons"
      [send]="send"
      [explain]="explain"
    />
  `,
})
export class DialogReportJam {
  readonly jamId = input.required<number>();
  readonly dialog = input.required<DialogComponent>();

  private readonly reportJam = inject(ReportJamUseCase);

  /**
   * Translations belong in label alone. The reason text goes into the request and also identifies
   * the button in the child's loop, so it must stay free of $localize and differ from its
   * neighbours.
   */
  protected readonly reasons: readonly Reason[] = [
    {
      label: $localize`:@@reports.jam.copyright:This jam violates copyright`,
      reason: 'This jam violates copyright',
    },
    {
      label: $localize`:@@reports.jam.nsfw:This jam has NSFW content`,
      reason: 'This jam has NSFW content',
    },
    {
      label: $localize`:@@reports.jam.inappropiate:This jam has inappropiate description or images`,
      reason: 'This jam has inappropiate description or images',
    },
    { label: $localize`:@@reports.jam.fake:It is a fake jam`, reason: 'This is a fake jam' },
  ];

  /**
   * Reads jamId at the click rather than at creation, when a required input has no value yet and
   * reading it would throw.
   */
  protected readonly send = (reason: string) =>
    this.reportJam.execute({ jamId: this.jamId(), reason });

  protected readonly explain = (error: Error): Explanation | undefined =>
    error instanceof JamAlreadyReportedError
      ? {
          title: ALREADY_REPORTED,
          text: $localize`:@@reports.jam.duplicate:You already reported this jam!`,
        }
      : undefined;
}
