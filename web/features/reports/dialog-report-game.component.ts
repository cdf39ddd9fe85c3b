/*
 * Presents six reasons for reporting a game and sends the chosen one together with the game's id.
 * ReportReasonsComponent does the work on screen: it takes the reasons, the send function and the
 * explain function as inputs, and passes explain the error when send rejects.
 */
import { Component, inject, input } from '@angular/core';
import { ReportGameUseCase } from '@backend/reports/reports.use-cases';
import { GameAlreadyReportedError } from '@kernel/errors/domain-errors';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { type Explanation, type Reason, ReportReasonsComponent } from './report-reasons.component';
import { ALREADY_REPORTED } from './texts';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'report-game-dialog',
  imports: [ReportReasonsComponent],
  template: `
    <app-report-reasons
      title="Report game"
      i18n-title="@@reports.game.title"
      prompt="Please, tell us why are you reporting this game."
      i18n-prompt="@@reports.game.prompt"
      [dialog]="dialog()"
      [reasons]="reasons"
      [send]="send"
      [explain]="explain"
    />
  `,
})
export class DialogReportGame {
  readonly gameId = input.required<number>();
  readonly dialog = input.required<DialogComponent>();

  private readonly reportGame = inject(ReportGameUseCase);

  /**
   * The label is translated for the reader while reason is sent as it stands, so the two may be
   * worded differently: the button 'It is not a game' sends 'This content is not a game'. Each
   * reason must be unique in the list, since the child tracks its buttons by it.
   */
  protected readonly reasons: readonly Reason[] = [
    {
      label: $localize`:@@reports.game.virus:This content is a virus`,
      reason: 'This game is a virus',
    },
    {
      label: $localize`:@@reports.game.copyright:This content violates copyright`,
      reason: 'This content violates copyright',
    },
    {
      label: $localize`:@@reports.game.nsfw:This game has NSFW content`,
      reason: 'This content has NSFW content',
    },
    {
      label: $localize`:@@reports.game.broken:This content is not working`,
      reason: 'This content is not working',
    },
    {
      label: $localize`:@@reports.game.inappropiate:This content has inappropiate description or images`,
      reason: 'This content has inappropiate description or images',
    },
    {
      label: $localize`:@@reports.game.noGame:It is not a game`,
      reason: 'This content is not a game',
    },
  ];

  /**
   * The promise has to be returned, because the child awaits it before it unlocks the buttons and
   * decides between success and failure.
   */
  protected readonly send = (reason: string) =>
    this.reportGame.execute({ gameId: this.gameId(), reason });

  /**
   * A duplicate report gets its own words; for other errors undefined leaves the message to the
   * child.
   */
  protected readonly explain = (error: Error): Explanation | undefined =>
    error instanceof GameAlreadyReportedError
      ? {
          title: ALREADY_REPORTED,
          text: $localize`:@@reports.game.duplicate:You already reported this game!`,
        }
      : undefined;
}
