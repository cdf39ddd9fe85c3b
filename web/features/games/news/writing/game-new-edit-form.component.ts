/*
 * Lets a developer change an existing post while others may be changing it too. An effect feeds
 * each new version of the post into the draft and then brings back unsaved work. On saving, the
 * store first fetches the stored post and asks `dataFrom` for the data to send, which may decline.
 * After success the draft takes what was sent as its stored state and the parent receives the
 * updated post.
 */
import {
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { OthersChanges } from '@kernel/forms/others-changes';
import type { GameNew } from '@kernel/records/game-new';
import { ToastService } from '@kernel/toasts/toast.service';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { NewsCoverPipe } from '../shared/news-cover.pipe';
import { GameNewEditStore } from './game-new-edit.store';
import { type PostDraft, postForm } from './post-draft';
import { PostFieldsComponent } from './post-fields.component';
import { PostInProgress } from './post-in-progress';
import { SAVED } from './texts';

/**
 * The form works with strings only, so a missing address word becomes an empty one.
 */
const fieldsOf = ({ title, body, url }: GameNew): PostDraft => ({ title, body, url: url ?? '' });

/** Changes a post of a game's news. */
@Component({
  selector: 'app-game-new-edit-form',
  imports: [LoaderComponent, PostFieldsComponent],
  providers: [GameNewEditStore],
  styleUrl: './writing.css',
  template: `
    @if (isOpen()) {
      <section class="card">
        <app-post-fields
          selectCoverLocale="Select cover (optional)"
          i18n-selectCoverLocale="@@games.writing.otherCover"
          [form]="form"
          [cover]="post.cover"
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
    }
  `,
})
export class GameNewEditFormComponent {
  readonly gameNew = input.required<GameNew>();
  readonly gameId = input.required<number>();
  readonly isOpen = input.required<boolean>();
  /** There are changes again that were begun before a reload. */
  readonly restored = output<void>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onEdited = output<GameNew>();

  protected readonly store = inject(GameNewEditStore);
  private readonly destroyRef = inject(DestroyRef);
  private readonly others = inject(OthersChanges);
  private readonly toasts = inject(ToastService);

  protected readonly post = new PostInProgress();
  protected readonly form = postForm(
    this.post.draft.value,
    $localize`:@@games.writing.wrongUrl:Url slug must be kebab case, no complete urls are allowed`,
  );
  /**
   * A post without a cover gives `undefined`, which the fields take as having no current cover.
   */
  protected readonly currentCover = computed(() => {
    const { cover } = this.gameNew();
    return cover ? new NewsCoverPipe().transform(cover, this.gameId()) : undefined;
  });

  constructor() {
    // Reruns when the post or its input changes. Reading the draft happens inside `untracked`;
    // otherwise typing could trigger the effect as well.
    effect(() => {
      const stored = fieldsOf(this.gameNew());
      untracked(() => {
        // The stored version goes in first, so that restored changes are laid over it and not
        // overwritten by it.
        this.post.draft.follow(stored);
        if (this.post.restore(`post ${this.gameNew().id}`)) this.restored.emit();
      });
    });
  }

  protected editGameNew(): void {
    const { draft, cover } = this.post;
    const file = cover.file();
    // A first value only: `dataFrom` replaces it just before anything is sent.
    let sent = draft.value();
    void this.store.editGameNew({
      post: this.gameNew(),
      // Called by the store once the stored post has arrived. Returning `undefined` ends the save
      // quietly: nothing is sent, `onSuccess` is not called and the draft stays.
      dataFrom: (stored) => {
        if (!this.others.mayReplace(draft, fieldsOf(stored))) return undefined;
        // Reads the draft again because the fields stay open while the stored post is being
        // fetched, so text typed in that time is sent too.
        sent = draft.value();
        return { ...sent, gameId: this.gameId(), gameNewId: stored.id, cover: file };
      },
      hooks: {
        onSuccess: ({ newCover }) => {
          this.toasts.success(...SAVED);
          if (this.destroyRef.destroyed) return;
          // Settles with what was sent, not with the current draft, so that words typed while the
          // request was running still count as unsaved.
          draft.settle(sent);
          cover.settle('', file);
          const post = this.gameNew();
          // Sent fields win over the old ones. An empty `newCover` keeps the cover the post had.
          this.onEdited.emit({ ...post, ...sent, cover: newCover || post.cover });
          // Clears the touched and dirty marks; the values in the fields stay.
          this.form().reset();
        },
        onError: (error) => this.toasts.failure(error),
      },
    });
  }
}
