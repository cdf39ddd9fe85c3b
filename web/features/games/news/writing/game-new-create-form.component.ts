import { Component, inject, input, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideMegaphone } from '@ui-kit/icons';
import { changedFields } from '@kernel/forms/record-form';
import { lookAfter } from '@kernel/forms/typed-work';
import { ToastService } from '@kernel/toasts/toast.service';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { GameNewCreateStore } from './game-new-create.store';
import { COVER_LIMIT, type PostDraft, postForm } from './post-draft';
import { PostFieldsComponent } from './post-fields.component';
import { SAVED } from './texts';

const EMPTY_POST: PostDraft = { title: '', body: '', url: '' };

/** Writes a post into a game's news, and leads to it. */
@Component({
  selector: 'app-game-new-create-form',
  imports: [LoaderComponent, LucideMegaphone, PostFieldsComponent],
  providers: [GameNewCreateStore],
  styleUrl: './writing.css',
  template: `
    <section class="card">
      <p class="notice invitation">
        <svg lucideMegaphone></svg>
        <span i18n="@@games.writing.invitation">
          Write a new post to communicate something new or to create an announcement about your
          game, this way your fanbase will be always updated and well informed!
        </span>
      </p>
      <app-post-fields
        selectCoverLocale="Select cover (optional) recommended 1000px width"
        i18n-selectCoverLocale="@@games.writing.newCover"
        [form]="createForm"
        [cover]="cover"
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
            [disabled]="createForm().invalid()"
            (click)="createGameNew()"
            i18n="@@games.writing.publish"
          >
            Publish
          </button>
        }
      </footer>
    </section>
  `,
})
export class GameNewCreateFormComponent {
  readonly gameId = input.required<number>();

  protected readonly store = inject(GameNewCreateStore);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  private readonly draft = signal(EMPTY_POST);
  protected readonly createForm = postForm(this.draft);
  private readonly typed = lookAfter({
    changes: () => changedFields(this.draft(), EMPTY_POST),
    patchValue: (typed) => this.draft.update((draft) => ({ ...draft, ...typed })),
  });
  protected readonly cover = new PictureChoice(COVER_LIMIT - 1);

  constructor() {
    this.typed.restore();
  }

  protected createGameNew(): void {
    const draft = this.createForm().value();
    void this.store.createGameNew({
      createData: { ...draft, gameId: this.gameId(), cover: this.cover.file() },
      hooks: {
        onSuccess: ({ newId }) => {
          this.draft.set(EMPTY_POST);
          this.toasts.success(...SAVED);
          void this.router.navigate([draft.url || newId], { relativeTo: this.route });
        },
        onError: (error) => this.toasts.failure(error),
      },
    });
  }
}
