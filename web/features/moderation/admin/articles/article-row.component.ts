/*
 * Shows one article as a row of the administrators' list, with its cover, title, date and the
 * actions on it. The article comes in as an input, while the injected store holds what changes
 * around it: its list tells whether the row is busy, takes the edited article through replaceRow
 * and feeds the trouble line under the row. The edit dialog is written as a template inside the
 * row actions and receives the dialog it works with from there.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { Article } from '@kernel/records/article';
import { ToastService } from '@kernel/toasts/toast.service';
import { RowTroubleComponent } from '../../lists/row-trouble.component';
import { AdminPanelStore } from '../admin-panel.store';
import { RowActionsComponent } from '../rows/row-actions.component';
import { DialogEditArticle } from './dialog-edit-article.component';

@Component({
  selector: 'app-article-row',
  imports: [DatePipe, DialogEditArticle, RowActionsComponent, RowTroubleComponent, SrcsetPipe],
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr) auto;
      align-items: center;
      gap: var(--space-1) var(--space-4);
      padding: var(--space-2) var(--space-4);
    }

    .cover {
      width: 7.5rem;
      height: 2.75rem;
      border-radius: var(--radius-sm);
      background: var(--gradient-night);
      object-fit: cover;
    }

    h3 {
      margin: 0;
      font-size: var(--text-md);
      overflow-wrap: anywhere;
    }

    time {
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    app-row-trouble {
      grid-column: 1 / -1;
    }

    @media (max-width: 600px) {
      .cover {
        width: 4rem;
      }
    }
  `,
  template: `
    @let shown = article();
    @if (shown.cover) {
      <img class="cover" alt="" loading="lazy" [src]="pictures + (shown.cover | srcset: 'small')" />
    } @else {
      <div class="cover"></div>
    }
    <div>
      <h3 [innerHTML]="shown.title"></h3>
      <time>{{ shown.publishDate | date: 'mediumDate' }}</time>
    </div>
    <app-row-actions
      kind="article"
      width="700px"
      [id]="shown.id"
      [name]="shown.title"
      [isBusy]="isBusy()"
      (deleted)="delete()"
    >
      <ng-template #edit let-dialog>
        <edit-article-dialog
          [dialog]="dialog"
          [article]="shown"
          (articleEdited)="store.articles.replaceRow($event)"
        />
      </ng-template>
    </app-row-actions>
    <app-row-trouble [list]="store.articles" [row]="shown.id" />
  `,
})
export class ArticleRowComponent {
  readonly article = input.required<Article>();

  protected readonly store = inject(AdminPanelStore);
  private readonly toasts = inject(ToastService);
  /**
   * Ends in a slash because the template joins the piped cover straight onto it.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/articles/`;
  /**
   * Asked by id, so one busy row leaves the others usable. The article is read here too, so a row
   * that is given another article looks up the new id.
   */
  protected readonly isBusy = computed(() => this.store.articles.busyRows().has(this.article().id));

  /**
   * Runs when the row actions emit deleted. The promise is dropped on purpose with void: the
   * outcome is handled in the two callbacks, which turn it into a toast.
   */
  protected delete(): void {
    void this.store.deleteArticle(this.article().id, {
      onSuccess: () => this.toasts.success('Éxito', 'Artículo eliminado'),
      onError: (error) => this.toasts.failure(error),
    });
  }
}
