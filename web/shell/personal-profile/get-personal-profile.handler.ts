import { Service, inject } from '@angular/core';
import { RestClient } from '@backend/rest/rest-client';
import { handlerFor } from '@kernel/domain/query-handler';
import { GetPersonalProfileQuery } from '@kernel/queries/account.queries';
import type { PersonalProfile } from '@kernel/records/account';

@Service()
export class GetPersonalProfileHandler extends handlerFor(GetPersonalProfileQuery) {
  private readonly rest = inject(RestClient);

  handle(): Promise<PersonalProfile> {
    return this.rest.get('auth/personal-profile', { reply: (profile: PersonalProfile) => profile });
  }
}
