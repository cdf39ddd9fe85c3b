/*
 * Lists the articles for administrators, with a search and a form for a new one that opens above
 * the rows. The rows come from the shared store, and the search text and the draft live in
 * injected objects, so this component keeps no state of its own.
 */
import { Component, inject } from '@angular/core';
import { LucideNewspaper } from '@ui-kit/icons';
import { PagedListComponent } from '../../lists/paged-list.component';
import { AdminPage } from '../admin-page';
import { AdminPanelStore } from '../admin-panel.store';
import { ArticleRowComponent } from './article-row.component';
import { ArticleDraft, NewArticleComponent } from './new-article.component';

@Component({
  selector: 'app-admin-articles',
  imports: [ArticleRowComponent, LucideNewspaper, NewArticleComponent, PagedListComponent],
  styleUrl: '../rows/rows.css',
  template: `
    <app-paged-list
      total="Total articles:"
      [list]="store.articles"
      [(searchInput)]="page.searchInput"
    >
      <button
        slot="actions"
        type="button"
        class="button"
        [attr.aria-expanded]="draft.isOpen()"
        (click)="activeNewArticle()"
      >
        <svg lucideNewspaper [size]="18"></svg>
        New
      </button>
      <div slot="form">
        @if (draft.isOpen()) {
          <app-new-article />
        }
      </div>
      <div class="rows card">
        @for (article of store.articles.rows(); track article.id) {
          <app-article-row [article]="article" />
        }
      </div>
    </app-paged-list>
  `,
})
export class ArticlesComponent {
  protected readonly store = inject(AdminPanelStore);
  protected readonly page = inject(AdminPage);
  /**
   * Declared without providedIn, so an injector above must provide it. The form component injects
   * the draft too, and its Cancel button closes the form by setting the same isOpen.
   */
  protected readonly draft = inject(ArticleDraft);

  protected activeNewArticle(): void {
    this.draft.isOpen.update((isOpen) => !isOpen);
  }
}
