/*
 * Brings the questions, the privacy policy and the terms together on one page, with lists of links
 * to their sections. The lists and the contact details are constants from other modules, put into
 * fields for the template, and the metadata is set once on creation.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { MetaService } from '@kernel/meta/meta.service';
import { GuideComponent } from '@ui-kit/guide/guide.component';
import { SectionLinksComponent } from '@ui-kit/guide/section-links.component';
import { CONTACT_ADDRESS, NO_CONTACT_ADDRESS } from '../contact/contact-address';
import { LEGAL_TEXTS, QUESTIONS } from './faq-sections';
import { PrivacyPolicyComponent } from './privacy-policy.component';
import { TermsComponent } from './terms.component';

/** Frequent questions, the privacy policy and the terms. Other pages link to its headings. */
@Component({
  selector: 'app-faq',
  imports: [
    GuideComponent,
    PrivacyPolicyComponent,
    RouterLink,
    SectionLinksComponent,
    TermsComponent,
  ],
  templateUrl: './faq.component.html',
})
export class FaqComponent {
  private readonly metaService = inject(MetaService);
  protected readonly questions = QUESTIONS;
  protected readonly legalTexts = LEGAL_TEXTS;
  protected readonly contactAddress = CONTACT_ADDRESS;
  protected readonly noContactAddress = NO_CONTACT_ADDRESS;
  /**
   * Comes from the environment, like the contact address, so it can differ between builds without
   * a change here.
   */
  protected readonly discordInvitation = environment.community.discordInvitation;

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      'Frequently Asked Questions - Quorvel Games',
      $localize`:@@info.faq.title:Frequently Asked Questions`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    // One address stands for the whole page, whichever section a link leads to, because the legal
    // texts are sections here and not pages of their own.
    this.metaService.setCanonicalUrl('faq');
  }
}
