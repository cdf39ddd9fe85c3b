/*
 * Takes a moderator's reason for banning a reported jam and sends it off. The form in the template
 * emits the text, `banJam` adds the numbers of the report and the jam, and the store does the
 * work. The store is created with the component, and its `state` flows back into the form to block
 * a second confirmation while the first is under way.
 */
import { Component, inject, input, output } from '@angular/core';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DecisionStore } from './decision.store';
import { ReasonFormComponent } from './reason-form.component';

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'ban-jam-dialog-mod',
  imports: [ReasonFormComponent],
  providers: [DecisionStore],
  template: `
    <app-reason-form
      title="Ban jam"
      i18n-title="@@moderation.jamBan.title"
      placeholder="Why are you banning this jam"
      i18n-placeholder="@@moderation.jamBan.placeholder"
      action="Ban"
      i18n-action="@@moderation.jamBan.action"
      [dialog]="dialog()"
      [subject]="'report ' + data().reportId"
      [isLoading]="store.state() === 'loading'"
      [maxLength]="320"
      (confirmed)="banJam($event)"
    >
      <p i18n="@@moderation.jamBan.prompt">
        please specify the reason why you are banning this jam.
      </p>
      <p i18n="@@moderation.jamBan.warning">
        IMPORTANT: Banning a jam means that it will be hidden from the public and the creator will
        have to revalidate it. An email will be sent to the creator with the reasons.
      </p>
    </app-reason-form>
  `,
})
export class DialogBanJamMod {
  readonly dialog = input.required<DialogComponent>();
  readonly data = input.required<{ readonly reportId: number; readonly jamId: number }>();
  /** The number of the report that led to the ban. */
  readonly jamBanned = output<number>();

  protected readonly store = inject(DecisionStore);

  /**
   * Called with the form's `confirmed` event, whose button stays disabled while the reason is
   * empty, so `reason` has at least one character.
   */
  protected banJam(reason: string): void {
    const { reportId, jamId } = this.data();
    // The promise is deliberately not awaited; what has to follow the ban hangs on `onSettled`.
    void this.store.banJam(
      { jamId, reportId, reason },
      {
        done: {
          title: $localize`:@@moderation.jamBan.done.title:Jam Banned`,
          text: $localize`:@@moderation.jamBan.done.text:This jam is now banned, it will appear on banned jams when the creator request unban`,
        },
        // `reportId` is the value read before the request, so the parent hears of the same report
        // that was sent.
        onSettled: () => {
          this.jamBanned.emit(reportId);
          this.dialog().close();
        },
      },
    );
  }
}
