import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { MetaService } from '@kernel/meta/meta.service';

/** How to reach the people behind the platform. */
@Component({
  selector: 'app-contact',
  templateUrl: './contact.component.html',
  styleUrl: './contact.component.css',
})
export class ContactComponent {
  private readonly metaService = inject(MetaService);
  protected readonly contactEmail = environment.community.contactEmail;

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
