import { DatePipe } from '@angular/common';
import { Component, inject, input, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideFlag } from '@ui-kit/icons';
import { DialogReportUser } from '@features/reports/index';
import type { ProfileUser } from '@kernel/records/user';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { ProfileStore } from '../profile.store';

/** Interests that have a page of their own. */
const ENGINES: Readonly<Record<string, string>> = {
  Unity: 'unity',
  Defold: 'defold',
  Godot: 'godot',
  DragonRuby: 'dragonruby',
  Cryengine: 'cryengine',
  Armory: 'armory',
  'Unreal Engine': 'unreal-engine',
  'RPG Maker': 'rpgmaker',
  GameMaker: 'gamemaker',
};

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
  protected readonly openReport = dialogOpener(this.report);

  protected linkOf(interest: string) {
    const engine = Object.hasOwn(ENGINES, interest) && ENGINES[interest];
    return engine
      ? { path: `/engine/${engine}`, query: {} }
      : {
          path: '/games',
          query: { order: 'desc', orderBy: 'launchDate', technologies: interest.trim() },
        };
  }
}
