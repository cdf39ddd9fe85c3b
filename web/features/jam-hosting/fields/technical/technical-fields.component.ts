/*
 * Draws the hosts, the two switches and the invitation code of a jam. Ticks go straight into the
 * injected form, while hosts and requests go through the store. The code field is drawn only while
 * the jam is ticked as private. A generated code comes back from the store, is put into the form
 * and reaches the field from there. What follows depends on whether the jam has an id yet.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { InfoComponent } from '@ui-kit/field/info.component';
import { HostsFieldComponent } from '@ui-kit/user-picker/hosts-field.component';
import { JamFieldsStore } from '../jam-fields.store';
import { JamForm } from '../jam-form';
import { redrawWith } from '../redraw-with';
import { CodeFieldComponent } from './code-field.component';

/** Who runs a jam, who gets in, and how it ends. */
@Component({
  selector: 'app-jam-technical-fields',
  imports: [CodeFieldComponent, HostsFieldComponent, InfoComponent, ReactiveFormsModule],
  template: `
    <div class="columns" [formGroup]="form">
      <qg-hosts-field
        [store]="store"
        [hosts]="store.hosts()"
        [newHosts]="store.jamHosts()"
        [areUnsaved]="!!store.jamId()"
      />
      <div>
        <div class="switch">
          <label class="check">
            <input type="checkbox" formControlName="isPrivate" />
            <ng-container i18n="@@jam-hosting.private">Private jam</ng-container>
          </label>
          <qg-info
            text="If you check this, the jam will be private and users that want to join will need to be manually approved, but you can create a invitation code and let users be automatically approved"
            i18n-text="@@jam-hosting.private.info"
          />
        </div>
        <div class="switch">
          <label class="check">
            <input type="checkbox" formControlName="automaticFinish" />
            <ng-container i18n="@@jam-hosting.finish">Finish jam automatically</ng-container>
          </label>
          <qg-info
            text="If you check this, the jam will finish automatically when end date is over and no votation is configured, or will finish automatically when votiation ends. finishing a jam implies that winners will be announced and jam will be closed. If you don't check this, you will be able to finish the jam manually"
            i18n-text="@@jam-hosting.finish.info"
          />
        </div>
      </div>
    </div>

    @if (form.controls.isPrivate.value) {
      <app-code-field
        customId="invitationCode"
        label="Invitation code (optional)"
        i18n-label="@@jam-hosting.invitation"
        info="Generate a invitation code for private jams, so only users with a code will be able to join"
        i18n-info="@@jam-hosting.invitation.info"
        button="Generate code"
        i18n-button="@@jam-hosting.invitation.generate"
        [code]="form.controls.invitationCode.value"
        [isBusy]="store.isLoading('invitation')"
        [isRemovable]="!store.jamId()"
        (generated)="generateInvitation()"
        (removed)="form.controls.invitationCode.setValue('')"
      />
    }
  `,
  styleUrl: '../fields.css',
})
export class TechnicalFieldsComponent {
  protected readonly store = inject(JamFieldsStore);
  /**
   * Injected and not made here, so the values belong to whoever provides the form and can outlast
   * this component.
   */
  protected readonly form = inject(JamForm);
  private readonly toasts = inject(ToastService);

  /**
   * Has to run in the constructor, since redrawWith calls inject and takeUntilDestroyed, which
   * both need an injection context. The template reads plain control values, not signals, so a
   * change from elsewhere would not mark the view by itself.
   */
  constructor() {
    redrawWith(this.form);
  }

  /**
   * Serves new and stored jams alike. The button is disabled while the store reports the
   * invitation as loading.
   */
  protected generateInvitation(): void {
    void this.store.generateInvitation({
      onSuccess: ({ invitation }) => {
        // Comes first for both kinds of jam, as the field shows the control's value. A new jam
        // stops after this, and its code waits in the form with the other fields.
        this.form.controls.invitationCode.setValue(invitation);
        // Only a jam that exists can keep it already.
        if (!this.store.jamId()) return;
        // Names the code alone, so other edits that the host has not saved yet are not passed
        // along with it.
        this.form.settle({ invitationCode: invitation });
        this.toasts.success(
          SUCCESS,
          $localize`:@@jam-hosting.invitation.saved:New invitation generated and saved!`,
        );
      },
    });
  }
}
