/*
 * Answers GetPersonalProfileQuery with a GET request that takes no parameters, and hands the
 * profile on as it came.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetPersonalProfileQuery } from '@kernel/queries/account.queries';
import type { PersonalProfile } from '@kernel/records/account';

@Service()
export class GetPersonalProfileHandler extends restHandler(GetPersonalProfileQuery, (rest) =>
  rest.get('auth/personal-profile', { reply: (profile: PersonalProfile) => profile }),
) {}
