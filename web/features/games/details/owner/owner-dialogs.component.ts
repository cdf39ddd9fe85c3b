/*
 * Holds the dialogs in which a game's images, videos, events and builds are managed, and writes
 * their results into the store. Data flows down from the store's game into each dialog's inputs; a
 * finished change comes back as an output, and an apply method turns it into a patch, which feeds
 * the inputs again. Where the patch can't hold all that changed, the game is loaded again
 * afterwards. The dialogs are opened from outside, through the public viewChild signals.
 */
import { Component, inject, viewChild } from '@angular/core';
import { DialogSendToEvent } from '@features/events/index';
import { DialogUpdateGame } from '@features/publishing/update-game/index';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import type { GameVersions } from '@kernel/records/game';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogDeleteGameVersion } from '../builds/dialog-delete-game-version.component';
import { GameDetailsStore } from '../game-details.store';
import { type DeletedImage, DialogUploadImages } from '../images/dialog-upload-images.component';
import { DialogUploadVideo } from '../videos/dialog-upload-video.component';

/**
 * What the owner menu opens. It stands apart from the menu, which is built anew when the window
 * becomes narrow or wide: what was chosen stays, and builds that are on their way arrive.
 */
@Component({
  selector: 'app-owner-dialogs',
  imports: [
    DialogComponent,
    DialogDeleteGameVersion,
    DialogSendToEvent,
    DialogUpdateGame,
    DialogUploadImages,
    DialogUploadVideo,
  ],
  template: `
    @if (store.game(); as game) {
      <qg-dialog #imagesDialog width="700px">
        <qg-upload-images-dialog
          [dialog]="imagesDialog"
          [gameId]="game.id"
          [isPendingGame]="store.isPendingGame()"
          [images]="game.images"
          [imageNames]="game.imageNames ?? []"
          (imageDeleted)="applyDeletedImage($event)"
          (imagesUpdated)="applyUpdatedImages($event)"
        />
      </qg-dialog>
      @if (!store.isPendingGame()) {
        <qg-dialog #videosDialog width="550px">
          <qg-upload-video-dialog
            [dialog]="videosDialog"
            [gameId]="game.id"
            [videos]="game.videos"
            (videoDeleted)="applyDeletedVideo($event)"
            (videosUpdated)="applyUpdatedVideo($event)"
          />
        </qg-dialog>
        <qg-dialog #eventDialog width="550px">
          <qg-send-to-event-dialog [dialog]="eventDialog" [gameId]="game.id" />
        </qg-dialog>
        <qg-dialog #deletionDialog width="650px">
          <qg-delete-game-version-dialog
            [dialog]="deletionDialog"
            [gameId]="game.id"
            [windowsVersion]="game.windowsVersion"
            [linuxVersion]="game.linuxVersion"
            [macVersion]="game.macVersion"
            [htmlVersion]="game.htmlVersion"
            (versionDeleted)="applyDeletedVersion($event)"
          />
        </qg-dialog>
      }
      <qg-dialog #updateDialog width="650px">
        <qg-update-game-dialog
          [dialog]="updateDialog"
          [gameId]="game.id"
          [gameTitle]="game.title"
          [gameWindowsVersion]="game.windowsVersion"
          [gameLinuxVersion]="game.linuxVersion"
          [gameMacVersion]="game.macVersion"
          [gameHtmlVersion]="game.htmlVersion"
          [isPendingGame]="store.isPendingGame()"
          [isJamGame]="!!game.jam"
          (gameUpdated)="applyNewVersion($event)"
        />
      </qg-dialog>
    }
  `,
})
export class OwnerDialogsComponent {
  protected readonly store = inject(GameDetailsStore);
  /**
   * Undefined until a game is rendered. The videos, event and deletion dialogs are also undefined
   * for a pending game, so check isPendingGame before opening them.
   */
  readonly imagesDialog = viewChild<DialogComponent>('imagesDialog');
  readonly videosDialog = viewChild<DialogComponent>('videosDialog');
  readonly eventDialog = viewChild<DialogComponent>('eventDialog');
  readonly deletionDialog = viewChild<DialogComponent>('deletionDialog');
  readonly updateDialog = viewChild<DialogComponent>('updateDialog');

  /**
   * Drops the image and its stored name together, as the two lists are matched by position.
   */
  protected applyDeletedImage({ image, imageName }: DeletedImage): void {
    const { images, imageNames } = this.store.game()!;
    // A given imageName is looked up among the names, otherwise the image among the images. With
    // images ['a', 'b'] and names ['one', 'two'], deleting 'two' gives index 1 and leaves ['a']
    // and ['one']. The entry must be in its list: for -1 toSpliced would take the last one.
    const index = imageName ? imageNames!.indexOf(imageName) : images.indexOf(image);
    this.store.patchGame({
      images: images.toSpliced(index, 1),
      imageNames: imageNames?.toSpliced(index, 1),
    });
  }

  /**
   * Takes the whole new list, not just the additions.
   */
  protected applyUpdatedImages(images: string[]): void {
    this.store.patchGame({ images });
    // Only the record tells the stored names of the new ones.
    if (this.store.isPendingGame()) this.refreshGame();
  }

  protected applyDeletedVideo(video: string): void {
    // filter makes a new array, so the signal's readers notice the change; entries equal to the
    // deleted one all go.
    const videos = this.store.game()!.videos.filter((kept) => kept !== video);
    this.store.patchGame({ videos });
  }

  protected applyDeletedVersion(platform: BuildPlatform): void {
    // For 'linux' this sets linuxFile to null and linuxVersion to ''. Both must go, since a
    // version without a file is listed as a missing build in the side column.
    this.store.patchGame({ [`${platform}File`]: null, [`${platform}Version`]: '' });
  }

  /**
   * The patch comes first, so the new versions show without waiting for the reload.
   */
  protected applyNewVersion(versions: GameVersions): void {
    this.store.patchGame(versions);
    // Only the record tells the names under which the new files are kept.
    this.refreshGame();
  }

  /**
   * The list is the server's, so it replaces the old one and nothing is appended.
   */
  protected applyUpdatedVideo(videos: string[]): void {
    this.store.patchGame({ videos });
  }

  private refreshGame(): void {
    // Nobody waits for the reload, so its failure is caught here and ends in the console, without
    // a toast.
    this.store.refreshGame().catch((failure: unknown) => console.error(failure));
  }
}
