/*
 * Lists the links stored with the selected game and, below them, the links in `videosToAdd`, which
 * the parent shares through a two-way binding. A typed link enters that list by Enter, by the
 * Confirm button or by leaving the field, and all three ways end in `addVideo`, which checks it
 * first. Deleting a stored link goes through the store to the back end, while a new one is just
 * filtered out of the list.
 */
import { Component, inject, model, signal } from '@angular/core';
import { LucideTrash2 } from '@ui-kit/icons';
import { videoOf } from '@kernel/games/video-link';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { afterPress } from '@ui-kit/pointer/after-press';
import { UploadedGamesStore } from '../uploaded-games.store';

/** The videos of the selected game. Stored ones are deleted at once, new ones wait for the save. */
@Component({
  selector: 'app-edit-videos',
  imports: [LucideTrash2],
  template: `
    @for (video of store.selectedGame()?.videos; track video) {
      <div class="video">
        <input
          class="input"
          readonly
          aria-label="Youtube link"
          i18n-aria-label="@@uploaded-games.edit.video"
          [value]="video"
        />
        <button
          type="button"
          class="button button--icon"
          aria-label="delete"
          i18n-aria-label="@@uploaded-games.edit.delete"
          [disabled]="store.loading.form()"
          (click)="deleteVideo(video)"
        >
          <svg lucideTrash2 [size]="18"></svg>
        </button>
      </div>
    }
    @for (video of videosToAdd(); track $index) {
      <div class="video new">
        <input
          class="input"
          readonly
          aria-label="Youtube link"
          i18n-aria-label="@@uploaded-games.edit.video"
          [value]="video"
        />
        <span class="chip" i18n="@@uploaded-games.edit.new">New</span>
        <button
          type="button"
          class="button button--icon"
          aria-label="delete"
          i18n-aria-label="@@uploaded-games.edit.delete"
          (click)="$event.detail > 1 || deleteNewVideoToAdd(video)"
        >
          <svg lucideTrash2 [size]="18"></svg>
        </button>
      </div>
    }
    <div class="field">
      <label for="new-video" i18n="@@uploaded-games.edit.newVideo">New Youtube Link</label>
      <div class="video">
        <input
          #link
          id="new-video"
          class="input"
          autocomplete="off"
          placeholder="https://youtu.be/..."
          (keydown.enter)="$event.preventDefault(); addVideo(link)"
          (input)="isWrong.set(false)"
          (change)="leave(link)"
        />
        <button
          type="button"
          class="button"
          (click)="addVideo(link)"
          i18n="@@uploaded-games.edit.confirmVideo"
        >
          Confirm
        </button>
      </div>
      <span class="field-error" aria-live="polite">
        @if (isWrong()) {
          <ng-container i18n="@@publishing.error.video"
            >This is no link to a YouTube video</ng-container
          >
        }
      </span>
    </div>
  `,
  styles: `
    .video {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-2);
      margin-bottom: var(--space-2);
    }

    .input {
      flex: 1 1 9.5rem;
      min-width: 0;
      text-overflow: ellipsis;
    }

    .new .input {
      border-color: var(--color-success);
    }

    .button {
      flex: none;
    }

    .field {
      margin: var(--space-3) 0 0;
    }
  `,
})
export class VideosComponent {
  /** Links that wait for the save, newest first. */
  readonly videosToAdd = model.required<readonly string[]>();

  /** The link that was typed leads to no video. */
  protected readonly isWrong = signal(false);

  /**
   * Provides the stored videos and the `form` flag that disables their delete buttons while a
   * request is running.
   */
  protected readonly store = inject(UploadedGamesStore);
  private readonly toasts = inject(ToastService);

  /** Whoever goes on without confirming the link means it as well. */
  protected leave(link: HTMLInputElement): void {
    // A press on Confirm also takes the focus from the field, so one link can arrive here and
    // through the button's click. Whichever call comes first empties the field, and the other then
    // finds nothing to add.
    afterPress(() => this.addVideo(link));
  }

  /**
   * Takes the element and not its text, because it has to empty the field after a success. A
   * refused link stays in the field so that it can be corrected; typing clears the message again.
   */
  protected addVideo(link: HTMLInputElement): void {
    const { value } = link;
    // An empty field is no mistake. This also ends the second call for a link that was just added.
    if (!value) return;
    // Else the whole save would fail.
    if (!videoOf(value)) return this.isWrong.set(true);
    // Setting the value from code fires neither `input` nor `change`, so this does not lead back
    // into `leave`.
    link.value = '';
    // Builds a new array, as the model only tells the parent of a new value: 'b' added to ['a']
    // gives ['b', 'a']. The link is kept as it was typed.
    this.videosToAdd.update((videos) => [value, ...videos]);
  }

  /**
   * The template ignores clicks with a `detail` above 1. After a removal the next row moves up
   * under the pointer, and the second click of a double click would delete that one too.
   */
  protected deleteNewVideoToAdd(removed: string): void {
    // Compares by text, so equal links go together: 'x' taken from ['x', 'y', 'x'] leaves ['y'].
    this.videosToAdd.update((videos) => videos.filter((video) => video !== removed));
  }

  /**
   * The link must be passed exactly as it is stored, since the store finds it in the game's list
   * by equality.
   */
  protected deleteVideo(videoUrl: string): void {
    const { id: gameId } = this.store.selectedGame()!;
    // Not awaited: the store reports the outcome through one of the two hooks.
    void this.store.deleteVideo(
      { gameId, videoUrl },
      {
        onSuccess: () =>
          this.toasts.success(
            SUCCESS,
            $localize`:@@uploaded-games.edit.videoDeleted:Video deleted correctly`,
          ),
        onError: (error) => this.toasts.failure(error),
      },
    );
  }
}
