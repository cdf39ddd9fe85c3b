/*
 * Shows the guide to the command-line tool, whose text stands in the template. The class describes
 * the page through `MetaService` on construction and offers the template the addresses it links
 * to.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { MetaService } from '@kernel/meta/meta.service';
import { GuideComponent } from '@ui-kit/guide/guide.component';
import { DocsLinksComponent } from '../docs-links/docs-links.component';

const PATH_TUTORIAL = 'https://www.java.com/en/download/help/path.html';

/** Explains the command-line tool with which developers upload builds. */
@Component({
  selector: 'app-docs-tessolin',
  imports: [DocsLinksComponent, GuideComponent],
  templateUrl: './tessolin-docs.component.html',
})
export class TessolinDocsComponent {
  private readonly metaService = inject(MetaService);
  protected readonly media = `${AppConstants.BUCKET}/media/`;
  protected readonly repository = environment.community.tessolinRepository;
  /**
   * Null when no repository is configured, so that no address is built from a missing one.
   */
  protected readonly releases = this.repository ? `${this.repository}/releases` : null;
  /**
   * A template reaches members of its class but not constants of the module, hence this field.
   */
  protected readonly pathTutorial = PATH_TUTORIAL;

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      'Docs | Tessolin - Quorvel Games',
      $localize`:@@docs.tessolin.description:All the information about Tessolin, the official Quorvel Games CLI is redacted here`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.metaService.setCanonicalUrl('docs/tessolin');
  }
}
