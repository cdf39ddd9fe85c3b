/*
 * Sets the title, description, picture and canonical address of the rules page as it is created,
 * and leaves the rest to the template. The constructor calls updateMeta, which relies on the
 * metaService field being injected by then.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';

/** What is allowed in comments and games. */
@Component({
  selector: 'app-rules',
  templateUrl: './rules.component.html',
  styleUrl: './rules.component.css',
})
export class RulesComponent {
  private readonly metaService = inject(MetaService);

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      $localize`:@@info.rules.title:Rules`,
      $localize`:@@info.rules.description:Quorvel Games rules, read them before you upload a game or write a comment`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.metaService.setCanonicalUrl('rules');
  }
}
