/*
 * Shows how to get in touch, and sets the page's title, description, picture and canonical address
 * as soon as it is created.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { CONTACT_ADDRESS, NO_CONTACT_ADDRESS } from './contact-address';

/** How to reach the people behind the platform. */
@Component({
  selector: 'app-contact',
  templateUrl: './contact.component.html',
  styleUrl: './contact.component.css',
})
export class ContactComponent {
  private readonly metaService = inject(MetaService);
  /**
   * Both fields hand imported constants to the template, which cannot reach them otherwise; the
   * second is the text to show when there is no address.
   */
  protected readonly contactAddress = CONTACT_ADDRESS;
  protected readonly noContactAddress = NO_CONTACT_ADDRESS;

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      $localize`:@@info.contact.pageTitle:Contact - Quorvel Games`,
      $localize`:@@info.contact.description:Contact mail and information. Contact us if you need something. We are looking for sponsors too`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.metaService.setCanonicalUrl('contact');
  }
}
