/*
 * Offers the join button and, for a private jam that needs an invitation, a code field that hosts
 * don't get. Enter in the field clicks the button, so a disabled button also stops the keyboard.
 * The code goes trimmed to JamActions, or an empty string where none is needed, and the store's
 * 'join' request disables the button while it runs.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { JamActions } from '../jam-actions';
import { JamDetailsStore, type ShownJam } from '../jam-details.store';

/** The way into a jam; some private ones ask for a code there. */
@Component({
  selector: 'app-join-jam',
  imports: [ReactiveFormsModule],
  styles: `
    :host {
      display: contents;
    }

    .input {
      flex: 1 1 12rem;
    }
  `,
  template: `
    @let needsCode = jam().isPrivate && jam().needsInvitation && !store.permissions.isHost();
    @if (needsCode) {
      <input
        class="input"
        maxlength="200"
        placeholder="Enter invitation code"
        i18n-placeholder="@@jams.join.code"
        aria-label="Enter invitation code"
        i18n-aria-label="@@jams.join.code"
        autocomplete="off"
        autocapitalize="none"
        [formControl]="invitationControl"
        (keydown.enter)="join.click()"
      />
    }
    <button
      #join
      type="button"
      class="button button--primary"
      [style]="store.look().buttons"
      [disabled]="store.isLoading('join') || (needsCode && !invitationControl.value.trim())"
      (click)="actions.joinJam(needsCode ? invitationControl.value.trim() : '')"
      i18n="@@jams.join"
    >
      Join
    </button>
  `,
})
export class JoinJamComponent {
  readonly jam = input.required<ShownJam>();

  protected readonly store = inject(JamDetailsStore);
  protected readonly actions = inject(JamActions);
  /**
   * Non-nullable keeps the value a string even after a reset, which the template's calls to trim()
   * rely on.
   */
  protected readonly invitationControl = new FormControl('', { nonNullable: true });
}
