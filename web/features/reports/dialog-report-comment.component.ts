/*
 * Offers a fixed list of reasons for reporting a comment and sends the chosen one with the
 * comment's author, id and HTML. The template hands everything to ReportReasonsComponent, which
 * draws the buttons, calls send on a click and asks explain for the words when that fails. The on
 * input picks the use case, so one dialog serves both kinds of page.
 */
import { Component, inject, input } from '@angular/core';
import {
  ReportGameCommentUseCase,
  ReportProfileCommentUseCase,
} from '@backend/reports/reports.use-cases';
import { CommentAlreadyReportedError } from '@kernel/errors/domain-errors';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { type Explanation, type Reason, ReportReasonsComponent } from './report-reasons.component';
import { ALREADY_REPORTED } from './texts';

/** Reports a comment or a reply, on a profile unless told that it stands on a game's page. */
@Component({
  selector: 'qg-report-comment-dialog',
  imports: [ReportReasonsComponent],
  template: `
    <app-report-reasons
      title="Report comment"
      i18n-title="@@reports.comment.title"
      prompt="Please, tell us why are you reporting this comment."
      i18n-prompt="@@reports.comment.prompt"
      [dialog]="dialog()"
      [reasons]="reasons"
      [send]="send"
      [explain]="explain"
    />
  `,
})
export class DialogReportComment {
  readonly dialog = input.required<DialogComponent>();
  /** The comment's author. */
  readonly userId = input.required<number>();
  readonly commentId = input.required<number>();
  /** The comment's HTML. */
  readonly comment = input.required<string>();
  readonly on = input<'profile' | 'game'>('profile');

  /**
   * Both are injected up front, because inject() works during construction and not at the later
   * click. The keys must match the values of on, which indexes this object.
   */
  private readonly useCases = {
    profile: inject(ReportProfileCommentUseCase),
    game: inject(ReportGameCommentUseCase),
  };

  protected readonly reasons: readonly Reason[] = [
    {
      label: $localize`:@@reports.comment.spam:This comment contains spam`,
      reason: 'This comment contains spam',
    },
    {
      label: $localize`:@@reports.comment.offensive:This comment is offensive/inappropiate`,
      reason: 'This comment is offensive/inappropiate',
    },
    {
      label: $localize`:@@reports.comment.fake:This comment is from a fake account`,
      reason: 'This comment is from a fake account',
    },
  ];

  /**
   * An arrow function keeps this bound when the child calls it through its input. The inputs are
   * read at the click, so with on set to 'game' the call goes to ReportGameCommentUseCase.
   */
  protected readonly send = (reason: string) =>
    this.useCases[this.on()].execute({
      reason,
      userId: this.userId(),
      commentId: this.commentId(),
      comment: this.comment(),
    });

  /**
   * Undefined hands the error back to the child, which then shows its general failure toast.
   */
  protected readonly explain = (error: Error): Explanation | undefined =>
    error instanceof CommentAlreadyReportedError
      ? {
          title: ALREADY_REPORTED,
          text: $localize`:@@reports.comment.duplicate:You already reported this comment!`,
        }
      : undefined;
}
