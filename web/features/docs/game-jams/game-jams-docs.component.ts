/*
 * Shows the guide to game jams, whose text stands in the template. The class sets the title,
 * description, picture and canonical address as soon as it is constructed, and gives the template
 * the base address of its media.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { GuideComponent } from '@ui-kit/guide/guide.component';
import { DocsLinksComponent } from '../docs-links/docs-links.component';

/** Explains game jams to participants and hosts. */
@Component({
  selector: 'app-docs-game-jams',
  imports: [DocsLinksComponent, GuideComponent, RouterLink],
  templateUrl: './game-jams-docs.component.html',
})
export class GameJamsDocsComponent {
  private readonly metaService = inject(MetaService);
  /**
   * Ends in a slash, so a file name can follow directly.
   */
  protected readonly media = `${AppConstants.BUCKET}/media/`;

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      'Docs | Game Jams - Quorvel Games',
      $localize`:@@docs.gameJams.description:All the information about game jams is redacted here, for participants and hosts`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.metaService.setCanonicalUrl('docs/game-jams');
  }
}
