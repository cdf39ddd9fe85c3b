/*
 * Shows the guide to game news, whose text stands in the template. The class itself only describes
 * the page through `MetaService`, once, while it is being constructed.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { MetaService } from '@kernel/meta/meta.service';
import { GuideComponent } from '@ui-kit/guide/guide.component';
import { DocsLinksComponent } from '../docs-links/docs-links.component';

/** Tells developers how to write about their games. */
@Component({
  selector: 'app-docs-game-news',
  imports: [DocsLinksComponent, GuideComponent],
  templateUrl: './game-news-docs.component.html',
})
export class GameNewsDocsComponent {
  private readonly metaService = inject(MetaService);

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      'Docs | Game News - Quorvel Games',
      $localize`:@@docs.gameNews.description:All the information about game news is redacted here, for devs`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    // The path is given without a leading slash and doesn't depend on how the visitor came here.
    this.metaService.setCanonicalUrl('docs/game-news');
  }
}
