/*
 * Lets a developer write a new post, keeps it across a reload and publishes it. The fields write
 * into the draft of a `PostInProgress`, the store sends a copy of it, and its state swaps the
 * button for a loader and makes the fields inert meanwhile. After success the form is emptied
 * before the router goes to the new post. After a reload, the list of posts decides whether the
 * restored draft was already published.
 */
import { Component, DestroyRef, afterNextRender, inject, input, output } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideMegaphone } from '@ui-kit/icons/tool-icons';
import type { GameNew } from '@kernel/records/game-new';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { ToastService } from '@kernel/toasts/toast.service';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { GameNewCreateStore } from './game-new-create.store';
import { postForm } from './post-draft';
import { PostFieldsComponent } from './post-fields.component';
import { EMPTY_POST, PostInProgress } from './post-in-progress';
import { SAVED } from './texts';

/** Writes a post into a game's news, and leads to it. */
@Component({
  selector: 'app-game-new-create-form',
  imports: [LoaderComponent, LucideMegaphone, PostFieldsComponent],
  providers: [GameNewCreateStore],
  styleUrl: './writing.css',
  template: `
    @if (isOpen()) {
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
          [cover]="post.cover"
          [inert]="store.state() === 'loading'"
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
    }
  `,
})
export class GameNewCreateFormComponent {
  readonly gameId = input.required<number>();
  readonly isOpen = input.required<boolean>();
  /** The latest ones. */
  readonly posts = input.required<readonly GameNew[]>();
  /** There is a post again that was begun before a reload. */
  readonly restored = output<void>();

  protected readonly store = inject(GameNewCreateStore);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  private readonly destroyRef = inject(DestroyRef);

  protected readonly post = new PostInProgress();
  /**
   * The form edits the draft's own signal, so setting that signal also changes the fields.
   */
  protected readonly createForm = postForm(this.post.draft.value);

  constructor() {
    // Waits for the first render because required inputs have no value yet in the constructor, and
    // both `gameId` and `posts` are read here.
    afterNextRender(() => {
      // The place carries the game's id, as in "new post of game 5", so drafts for two games are
      // kept apart.
      if (!this.post.restore(`new post of game ${this.gameId()}`)) return;
      if (!this.isPublished()) return this.restored.emit();
      // What is written next is another post, and takes nothing away from this one.
      this.toasts.success(...SAVED);
      // Without this the published text would stay in the fields and could be sent a second time.
      this.beginAnew();
    });
  }

  /** Whoever heard no answer finds the post in the list after a reload. */
  private isPublished(): boolean {
    // Title and body must both match exactly. The address word and the cover are not compared, and
    // only the posts handed in through `posts` are searched.
    const { title, body } = this.post.draft.value();
    return this.posts().some((post) => post.title === title && post.body === body);
  }

  /**
   * Empties the fields and takes a new attempt name together. With the old name kept, the next
   * post would go out under the name of the one already stored.
   */
  private beginAnew(): void {
    this.post.draft.value.set(EMPTY_POST);
    this.post.attempt = nameAttempt();
  }

  protected createGameNew(): void {
    const { draft, cover } = this.post;
    // Draft and file are read once, at the press of the button, so the later steps refer to what
    // was really sent.
    const sent = draft.value();
    const file = cover.file();
    void this.store.createGameNew({
      createData: { ...sent, gameId: this.gameId(), cover: file, attempt: this.post.attempt },
      hooks: {
        // The message comes before the check for destruction, so it also appears when the visitor
        // has left the page. Emptying the form and navigating happen only while the form still
        // exists.
        onSuccess: ({ newId }) => {
          this.toasts.success(...SAVED);
          // Whoever has gone elsewhere stays there.
          if (this.destroyRef.destroyed) return;
          this.beginAnew();
          cover.settle('', file);
          // The address is relative to the current route: a post with the word "version-2" opens
          // under that word, and one with an empty `url` opens under its new id, such as 12.
          void this.router.navigate([sent.url || newId], { relativeTo: this.route });
        },
        // Draft, cover and attempt name are left as they are, so another press sends the same post
        // under the same name.
        onError: (error) => this.toasts.failure(error),
      },
    });
  }
}
