/*
 * Shows two lists in one: image names read from the selected game in the store, and pictures held
 * by the `added` object that the parent passes in. Deleting a stored image goes through the store,
 * which drops the name from the game once the back end agrees, so the list redraws by itself.
 * Picked files only go into `added`; nothing here sends them. The messages below the picker are
 * derived from `added` and from the joint count of both lists.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LucideTrash2 } from '@ui-kit/icons';
import { LucideImagePlus } from '@ui-kit/icons/tool-icons';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { UNREADABLE } from '@ui-kit/forms/picture-error.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { REMOVE_LARGE_IMAGES } from '../texts';
import { UploadedGamesStore } from '../uploaded-games.store';
import type { NewScreenshots } from '../../shared/pictures/new-screenshots';

/**
 * Counts stored and new images together. The message in the template spells out the number itself,
 * so the two must change together.
 */
const MAX_IMAGES = 10;

/** The screenshots of the selected game. Stored ones are deleted at once, new ones wait for the save. */
@Component({
  selector: 'app-edit-screenshots',
  imports: [GamePicturePipe, LucideImagePlus, LucideTrash2, TooltipDirective],
  template: `
    <ul class="plain-list">
      @for (image of stored(); track image) {
        <li>
          <img [src]="image | gamePicture: 'small'" alt="game image" loading="lazy" />
          @if (stored().length > 1) {
            <button
              type="button"
              class="button button--icon"
              aria-label="delete"
              i18n-aria-label="@@uploaded-games.edit.delete"
              tooltip="delete"
              i18n-tooltip="@@uploaded-games.edit.delete"
              [disabled]="store.loading.form()"
              (click)="deleteImage(image)"
            >
              <svg lucideTrash2 [size]="18"></svg>
            </button>
          }
        </li>
      }
      @for (picture of added().pictures(); track picture) {
        <li class="new" [class.invalid]="picture.isInvalid()">
          <img [src]="picture.preview()" alt="game image" />
          <span class="chip" i18n="@@uploaded-games.edit.new">New</span>
          <button
            type="button"
            class="button button--icon"
            aria-label="delete"
            i18n-aria-label="@@uploaded-games.edit.delete"
            tooltip="delete"
            i18n-tooltip="@@uploaded-games.edit.delete"
            (click)="added().remove(picture)"
          >
            <svg lucideTrash2 [size]="18"></svg>
          </button>
        </li>
      }
    </ul>
    <!-- Emptied first: the same picture may be chosen again. -->
    <label class="button">
      <svg lucideImagePlus [size]="20"></svg>
      @if (added().pictures().length; as count) {
        {{ count }} images
      } @else {
        Add images
      }
      <input
        #picker
        type="file"
        accept="image/*"
        multiple
        class="visually-hidden"
        (click)="picker.value = ''"
        (change)="add(picker.files)"
      />
    </label>
    @if (added().isOneUnreadable()) {
      <p class="field-error" role="alert">{{ unreadable }}</p>
    }
    @if (!added().isValid()) {
      <p class="field-error" role="alert">{{ removeLarge }}</p>
    }
    @if (isOverLimit()) {
      <p class="field-error" role="status" i18n="@@uploaded-games.edit.maxImages">
        Max 10 images allowed
      </p>
    }
  `,
  styleUrl: './screenshots.component.css',
})
export class ScreenshotsComponent {
  /**
   * Belongs to the parent, but is changed in place here through `add` and `remove`, so the parent
   * sees the same pictures when it saves.
   */
  readonly added = input.required<NewScreenshots>();

  protected readonly store = inject(UploadedGamesStore);
  protected readonly unreadable = UNREADABLE;
  protected readonly removeLarge = REMOVE_LARGE_IMAGES;
  private readonly toasts = inject(ToastService);
  /**
   * Falls back to an empty list while no game is selected, so the loop and the count below need no
   * check.
   */
  protected readonly stored = computed(() => this.store.selectedGame()?.images ?? []);
  /**
   * Ten in all are still fine: 8 stored and 2 new give 10 > 10, which is false, while a third new
   * one gives 11 and shows the message.
   */
  protected readonly isOverLimit = computed(
    () => this.stored().length + this.added().pictures().length > MAX_IMAGES,
  );

  protected add(files: FileList | null): void {
    // The list can be null or empty when nothing was chosen; neither reaches `added`.
    if (!files?.length) return;
    this.added().add(files);
  }

  /**
   * The template offers this only while more than one stored image is left, so the last one cannot
   * be deleted here.
   */
  protected deleteImage(imageName: string): void {
    // A stored image is only listed for a selected game, so there is one at the click. Its id goes
    // along with the request, and the answer is applied to that game even if another is selected
    // by then.
    const { id: gameId } = this.store.selectedGame()!;
    void this.store.deleteImage(
      { gameId, imageName },
      {
        // The store has already taken the name off the game when this runs, so the toast never
        // precedes the change.
        onSuccess: () =>
          this.toasts.success(
            SUCCESS,
            $localize`:@@uploaded-games.edit.imageDeleted:Image deleted correctly`,
          ),
        onError: (error) => this.toasts.failure(error),
      },
    );
  }
}
