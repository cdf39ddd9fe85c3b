/*
 * Lets somebody choose image files for a game, upload them, and delete images it already has. The
 * dialog does not alter the list itself: requests go through its own UploadImagesStore, and after
 * a success the parent is told by an output and has to pass in the new `images`. Published and
 * pending games share the code, but a pending game's images are deleted by their stored names,
 * found at the same index.
 */
import {
  Component,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { LucideTrash2 } from '@ui-kit/icons';
import { LucideImagePlus } from '@ui-kit/icons/tool-icons';
import { InvalidImageError, MaxImagesReachedError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { UploadImagesStore } from './upload-images.store';

export interface DeletedImage {
  readonly image: string;
  /** Of a game that awaits approval, whose images are no names themselves. */
  readonly imageName?: string;
}

/** Adds and removes screenshots of a game. */
@Component({
  selector: 'qg-upload-images-dialog',
  imports: [DialogHeaderComponent, GamePicturePipe, LoaderComponent, LucideImagePlus, LucideTrash2],
  providers: [UploadImagesStore],
  templateUrl: './dialog-upload-images.component.html',
  styleUrl: './dialog-upload-images.component.css',
})
export class DialogUploadImages {
  /**
   * The surrounding dialog, needed here to close it after an upload.
   */
  readonly dialog = input.required<DialogComponent>();
  readonly gameId = input.required<number>();
  readonly isPendingGame = input.required<boolean>();
  readonly images = input.required<readonly string[]>();
  /** Of a game that awaits approval: the stored names of `images`, in their order. */
  readonly imageNames = input.required<readonly string[]>();
  readonly imageDeleted = output<DeletedImage>();
  /**
   * Carries the images that the upload answered with, which stand for the whole list and not just
   * the added ones.
   */
  readonly imagesUpdated = output<string[]>();

  protected readonly store = inject(UploadImagesStore);
  private readonly toasts = inject(ToastService);
  private readonly chooser = viewChild.required<ElementRef<HTMLInputElement>>('chooser');
  protected readonly deleteLabel = $localize`:@@games.delete:Delete`;
  /**
   * Undefined means that nothing is chosen; an empty list is never stored.
   */
  protected readonly imageFiles = signal<FileList | undefined>(undefined);

  protected handleFileInput(files: FileList | null): void {
    // A file chooser can report null or a list of length 0, and both count as no choice.
    this.imageFiles.set(files?.length ? files : undefined);
  }

  protected uploadImages(): void {
    const game = { gameId: this.gameId(), isPendingGame: this.isPendingGame() };
    // Files must have been chosen before this is called, since the `!` only silences the type
    // check.
    void this.store.uploadImages(
      { ...game, images: this.imageFiles()! },
      {
        onSuccess: ({ newImages }) => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@games.images.uploaded:Images uploaded correctly`,
          );
          this.imagesUpdated.emit(newImages);
          this.imageFiles.set(undefined);
          // A browser reports no change when the same file is chosen twice in a row, so the field
          // is emptied along with the signal. After a failure both are kept, and the visitor can
          // try again at once.
          this.chooser().nativeElement.value = '';
          this.dialog().close();
        },
        onError: (error) => this.explain(error),
      },
    );
  }

  protected deleteImage(index: number): void {
    // Looked up before the request starts, because the index may point to another image once the
    // list has changed.
    const image = this.images()[index]!;
    const isPendingGame = this.isPendingGame();
    // With images ['a', 'b'] and names ['x', 'y'], index 1 deletes 'y' for a pending game and 'b'
    // for a published one.
    const imageName = isPendingGame ? this.imageNames()[index]! : image;
    void this.store.deleteImage(
      { gameId: this.gameId(), isPendingGame, imageName },
      {
        onSuccess: () => {
          this.toasts.success(SUCCESS, $localize`:@@games.images.deleted:Image deleted correctly`);
          // The parent gets `image` to find the entry in its list, and for a pending game also the
          // stored name.
          this.imageDeleted.emit(isPendingGame ? { image, imageName } : { image });
        },
        onError: (error) => this.toasts.failure(error),
      },
    );
  }

  /**
   * Two failures that the visitor can do something about get texts of their own; the rest go to
   * the general failure message.
   */
  private explain(error: Error): void {
    if (error instanceof InvalidImageError) {
      this.toasts.error(
        $localize`:@@games.images.invalid.title:Invalid image`,
        $localize`:@@games.images.invalid.text:One image is invalid, maybe unsupported type or size too big`,
      );
    } else if (error instanceof MaxImagesReachedError) {
      this.toasts.error(
        $localize`:@@games.images.limit.title:Limit error`,
        $localize`:@@games.images.limit.text:Images limit reached`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
