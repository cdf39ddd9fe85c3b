import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { GetPersonalProfileHandler } from '@shell/personal-profile/get-personal-profile.handler';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { ProfileSettingsComponent } from './profile/profile-settings.component';
import { SecuritySettingsComponent } from './security/security-settings.component';
import {
  CheckIfUserUrlIdentifierExistsHandler,
  GetUserApiKeysHandler,
} from './user-settings.handlers';
import { UserSettingsStore } from './user-settings.store';

/** Where signed-in users edit their public profile and manage their account. */
@Component({
  selector: 'app-user-settings',
  imports: [LoadFailedComponent, ProfileSettingsComponent, SecuritySettingsComponent],
  providers: [
    UserSettingsStore,
    provideQueryBus([
      GetPersonalProfileHandler,
      CheckIfUserUrlIdentifierExistsHandler,
      GetUserApiKeysHandler,
    ]),
  ],
  templateUrl: './user-settings.component.html',
  styleUrl: './user-settings.component.css',
})
export class UserSettingsComponent {
  protected readonly store = inject(UserSettingsStore);

  constructor() {
    inject(MetaService).updateTitle($localize`:@@accounts.settings.pageTitle:User Settings`);
    hideFromSearchEngines();

    const options = inject(ActivatedRoute).snapshot.queryParamMap.get('options');
    if (options === 'advanced') this.store.setSettings('advanced');
    void this.store.getUserApiKeys();
  }
}
