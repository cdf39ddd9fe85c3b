import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import type { GameNew } from '@kernel/records/game-new';
import { ToastService } from '@kernel/toasts/toast.service';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { NewsCoverPipe } from '../shared/news-cover.pipe';
import { GameNewEditStore } from './game-new-edit.store';
import { COVER_LIMIT, type PostDraft, postForm } from './post-draft';
import { PostFieldsComponent } from './post-fields.component';
import { SAVED } from './texts';

/** Changes a post of a game's news. */
@Component({
  selector: 'app-game-new-edit-form',
  imports: [LoaderComponent, PostFieldsComponent],
  providers: [GameNewEditStore],
  styleUrl: './writing.css',
  template: `
    <section class="card">
      <app-post-fields
        selectCoverLocale="Select cover (optional)"
        i18n-selectCoverLocale="@@games.writing.otherCover"
        [form]="form"
        [cover]="cover"
        [currentCover]="currentCover()"
      />
      <footer>
        @if (store.state() === 'loading') {
          <button type="button" class="button button--primary" aria-disabled="true">
            <qg-loader height="24px" bgColor="currentColor" />
          </button>
        } @else {
          <button
            type="button"
            class="button button--primary"
            [disabled]="form().invalid()"
            (click)="editGameNew()"
            i18n="@@games.save"
          >
            Save
          </button>
        }
      </footer>
    </section>
  `,
})
export class GameNewEditFormComponent {
  readonly gameNew = input.required<GameNew>();
  readonly gameId = input.required<number>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onEdited = output<GameNew>();

  protected readonly store = inject(GameNewEditStore);
  private readonly toasts = inject(ToastService);

  protected readonly form = postForm(
    linkedSignal<PostDraft>(() => {
      const { title, body, url } = this.gameNew();
      return { title, body, url: url ?? '' };
    }),
    $localize`:@@games.writing.wrongUrl:Url slug must be kebab case, no complete urls are allowed`,
  );
  protected readonly cover = new PictureChoice(COVER_LIMIT - 1);
  protected readonly currentCover = computed(() => {
    const { cover } = this.gameNew();
    return cover ? new NewsCoverPipe().transform(cover, this.gameId()) : undefined;
  });

  protected editGameNew(): void {
    const draft = this.form().value();
    const post = this.gameNew();
    void this.store.editGameNew({
      data: { ...draft, gameId: this.gameId(), gameNewId: post.id, cover: this.cover.file() },
      hooks: {
        onSuccess: ({ newCover }) => {
          this.toasts.success(...SAVED);
          this.onEdited.emit({ ...post, ...draft, cover: newCover || post.cover });
          this.form().reset();
        },
        onError: (error) => this.toasts.failure(error),
      },
    });
  }
}
