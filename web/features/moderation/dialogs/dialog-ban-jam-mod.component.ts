import { Component, inject, input, output } from '@angular/core';
import { isGone } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';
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
      [subject]="'jam ' + data().jamId"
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
  private readonly toasts = inject(ToastService);

  protected banJam(reason: string): void {
    const { reportId, jamId } = this.data();
    void this.store.banJam(
      { jamId, reportId, reason },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@moderation.jamBan.done.title:Jam Banned`,
            $localize`:@@moderation.jamBan.done.text:This jam is now banned, it will appear on banned jams when the creator request unban`,
          );
          this.close(reportId);
        },
        onError: (error) => {
          this.toasts.failure(error);
          if (isGone(error)) this.close(reportId);
        },
      },
    );
  }

  private close(reportId: number): void {
    this.jamBanned.emit(reportId);
    this.dialog().close();
  }
}
