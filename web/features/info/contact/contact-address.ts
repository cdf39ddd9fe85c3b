import { environment } from '@kernel/environment/environment';

/** As it stands in a sentence such as "Write to ...". */
export const CONTACT_ADDRESS =
  environment.community.contactEmail ??
  $localize`:@@info.contactAddress.unset:the contact address of the platform`;
