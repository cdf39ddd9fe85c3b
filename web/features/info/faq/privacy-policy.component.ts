/*
 * Shows the privacy policy, with the contact address or the text that replaces it handed to the
 * template as fields.
 */
import { Component } from '@angular/core';
import { CONTACT_ADDRESS, NO_CONTACT_ADDRESS } from '../contact/contact-address';

/** How personal data is handled. */
@Component({
  selector: 'app-privacy-policy',
  templateUrl: './privacy-policy.component.html',
})
export class PrivacyPolicyComponent {
  protected readonly contactAddress = CONTACT_ADDRESS;
  protected readonly noContactAddress = NO_CONTACT_ADDRESS;
}
