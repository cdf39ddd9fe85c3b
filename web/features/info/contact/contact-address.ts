import { environment } from '@kernel/environment/environment';

export const CONTACT_ADDRESS = environment.community.contactEmail;

/** In place of the address while there is none. */
export const NO_CONTACT_ADDRESS = $localize`:@@info.contact.none:We have not published a contact address yet. When you are signed in, you can reach us with “Report bug” in your user menu.`;
