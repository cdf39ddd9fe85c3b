/*
 * Shows the details of the user it is given, turns each interest into a link and opens the dialog
 * for reporting the user.
 */
import { DatePipe } from '@angular/common';
import { Component, inject, input, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideFlag } from '@ui-kit/icons';
import { DialogReportUser } from '@features/reports/index';
import { engineOf } from '@kernel/games/engines';
import type { ProfileUser } from '@kernel/records/profile';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { ProfileStore } from '../profile.store';

/** A user's distinction, interests, strikes and bans. */
@Component({
  selector: 'app-profile-details',
  imports: [DatePipe, DialogComponent, DialogReportUser, LucideFlag, RouterLink],
  templateUrl: './profile-details.component.html',
  styleUrl: './profile-details.component.css',
})
export class ProfileDetailsComponent {
  readonly user = input.required<ProfileUser>();

  protected readonly store = inject(ProfileStore);
  private readonly report = viewChild<DialogComponent>('report');
  /**
   * Gets the signal and not its value, because the dialog does not exist until the view is
   * rendered.
   */
  protected readonly openReport = dialogOpener(this.report);

  /**
   * An interest that `engineOf` knows leads to that engine's page. Another, say ' pixel art ',
   * becomes a games search for 'pixel art', latest launch first. Both results have the same shape,
   * so a link can be bound to either.
   */
  protected linkOf(interest: string) {
    const engine = engineOf(interest);
    return engine
      ? { path: `/engine/${engine.page}`, query: {} }
      : {
          path: '/games',
          query: { order: 'desc', orderBy: 'launchDate', technologies: interest.trim() },
        };
  }
}
