import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideClapperboard, LucideImages, LucideNewspaper } from '@lucide/angular';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { GameDetailsStore } from '../game-details.store';
import { type DeletedImage, DialogUploadImages } from '../images/dialog-upload-images.component';
import { DialogUploadVideo } from '../videos/dialog-upload-video.component';

/** What the game's developers manage in dialogs. */
@Component({
  selector: 'app-owner-menu',
  imports: [
    DialogComponent,
    DialogUploadImages,
    DialogUploadVideo,
    LucideClapperboard,
    LucideImages,
    LucideNewspaper,
    RouterLink,
  ],
  template: `
    <h2 i18n="@@games.owner.title">Your game</h2>
    @if (store.game(); as game) {
      <button type="button" class="menu-entry" (click)="imagesDialog.open()">
        <svg lucideImages [size]="20"></svg>
        <ng-container i18n="@@games.owner.images">Images</ng-container>
      </button>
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
        <button type="button" class="menu-entry" (click)="videosDialog.open()">
          <svg lucideClapperboard [size]="20"></svg>
          <ng-container i18n="@@games.owner.videos">Videos</ng-container>
        </button>
        <qg-dialog #videosDialog width="550px">
          <qg-upload-video-dialog
            [dialog]="videosDialog"
            [gameId]="game.id"
            [videos]="game.videos"
            (videoDeleted)="applyDeletedVideo($event)"
            (videosUpdated)="applyUpdatedVideo($event)"
          />
        </qg-dialog>
        <!-- The entries for events, tutorials and builds take their places here. -->
        <a class="menu-entry" [routerLink]="['/games', game.urlIdentifier || game.id, 'news']">
          <svg lucideNewspaper [size]="20"></svg>
          <ng-container i18n="@@games.owner.news">News</ng-container>
        </a>
      }
    }
  `,
  styles: `
    h2 {
      font-size: var(--text-lg);
    }
  `,
})
export class OwnerMenuComponent {
  protected readonly store = inject(GameDetailsStore);

  protected applyDeletedImage({ image, imageName }: DeletedImage): void {
    const { images, imageNames } = this.store.game()!;
    const index = imageName ? imageNames!.indexOf(imageName) : images.indexOf(image);
    this.store.patchGame({
      images: images.toSpliced(index, 1),
      imageNames: imageNames?.toSpliced(index, 1),
    });
  }

  protected applyUpdatedImages(images: string[]): void {
    const { id } = this.store.game()!;
    this.store.patchGame({ images });
    // Only the record tells the stored names of the new ones.
    if (this.store.isPendingGame()) void this.store.refreshImageNames({ gameId: id });
  }

  protected applyDeletedVideo(video: string): void {
    const videos = this.store.game()!.videos.filter((kept) => kept !== video);
    this.store.patchGame({ videos });
  }

  protected applyUpdatedVideo(videos: string[]): void {
    this.store.patchGame({ videos });
  }
}
