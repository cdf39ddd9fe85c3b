/*
 * Sends the video address typed into a one-field form to the store, and asks the store to remove
 * videos by their address. The list of videos comes in from the parent and is not changed here:
 * both results go back as outputs, and the parent has to bring its list up to date. A successful
 * upload also empties the form and closes the dialog, whereas a deletion leaves it open.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { LucideTrash2 } from '@ui-kit/icons';
import { InvalidVideoUrlError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { UploadVideoStore } from './upload-video.store';

/** Attaches videos to a game, and removes them. */
@Component({
  selector: 'qg-upload-video-dialog',
  imports: [DialogHeaderComponent, FormField, LoaderComponent, LucideTrash2],
  providers: [UploadVideoStore],
  templateUrl: './dialog-upload-video.component.html',
  styleUrl: './dialog-upload-video.component.css',
})
export class DialogUploadVideo {
  readonly dialog = input.required<DialogComponent>();
  readonly gameId = input.required<number>();
  readonly videos = input.required<readonly string[]>();
  readonly videoDeleted = output<string>();
  /**
   * Carries the whole list as it is after an upload, while videoDeleted names just the one address
   * that has gone.
   */
  readonly videosUpdated = output<string[]>();

  protected readonly store = inject(UploadVideoStore);
  private readonly toasts = inject(ToastService);
  protected readonly form = form(signal({ video: '' }), (path) => required(path.video));

  protected uploadVideo(): void {
    void this.store.uploadVideo(
      { gameId: this.gameId(), videoUrl: this.form.video().value() },
      {
        onSuccess: (videos) => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@games.videos.attached:Video attached correctly`,
          );
          this.videosUpdated.emit(videos);
          // Done before closing, so that the address just sent is not still in the field when the
          // dialog is used again.
          this.form().reset({ video: '' });
          this.dialog().close();
        },
        onError: (error) => {
          // This error alone means that the address was refused. In both branches the dialog stays
          // open and the field keeps its text, so it can be corrected and sent again.
          if (error instanceof InvalidVideoUrlError) {
            this.toasts.error(
              $localize`:@@games.videos.invalid.title:Invalid video`,
              $localize`:@@games.videos.invalid.text:Video URL is not valid`,
            );
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }

  protected deleteVideo(videoUrl: string): void {
    void this.store.deleteVideo(
      { gameId: this.gameId(), videoUrl },
      {
        onSuccess: () => {
          this.videoDeleted.emit(videoUrl);
          this.toasts.success(SUCCESS, $localize`:@@games.videos.deleted:Video deleted correctly`);
        },
        onError: (error) => this.toasts.failure(error),
      },
    );
  }
}
