import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  LucideClapperboard,
  LucideGraduationCap,
  LucideImages,
  LucideNewspaper,
  LucidePackageCheck,
  LucidePackageMinus,
  LucideTicket,
} from '@ui-kit/icons';
import { DialogSendToEvent } from '@features/events/index';
import { DialogUpdateGame } from '@features/publishing/update-game/index';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import type { GameVersions } from '@kernel/records/game';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogDeleteGameVersion } from '../builds/dialog-delete-game-version.component';
import { GameDetailsStore } from '../game-details.store';
import { type DeletedImage, DialogUploadImages } from '../images/dialog-upload-images.component';
import { DialogUploadVideo } from '../videos/dialog-upload-video.component';

/** What the game's developers manage in dialogs. */
@Component({
  selector: 'app-owner-menu',
  imports: [
    DialogComponent,
    DialogDeleteGameVersion,
    DialogSendToEvent,
    DialogUpdateGame,
    DialogUploadImages,
    DialogUploadVideo,
    LucideClapperboard,
    LucideGraduationCap,
    LucideImages,
    LucideNewspaper,
    LucidePackageCheck,
    LucidePackageMinus,
    LucideTicket,
    RouterLink,
  ],
  template: `
    @if (store.permissions.isDeveloper()) {
      <h2 i18n="@@games.owner.title">Your game</h2>
    } @else {
      <h2 i18n="@@games.owner.manage">Manage the game</h2>
    }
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
        <button type="button" class="menu-entry" (click)="eventDialog.open()">
          <svg lucideTicket [size]="20"></svg>
          <ng-container i18n="@@games.owner.event">Send to an event</ng-container>
        </button>
        <qg-dialog #eventDialog width="550px">
          <qg-send-to-event-dialog [dialog]="eventDialog" [gameId]="game.id" />
        </qg-dialog>

        @let page = ['/games', game.urlIdentifier || game.id];
        <a class="menu-entry" [routerLink]="[...page, 'code-and-tutorials']">
          <svg lucideGraduationCap [size]="20"></svg>
          <ng-container i18n="@@games.tutorials.link">Code and tutorials</ng-container>
        </a>
        <a class="menu-entry" [routerLink]="[...page, 'news']">
          <svg lucideNewspaper [size]="20"></svg>
          <ng-container i18n="@@games.owner.news">Write new or announcement</ng-container>
        </a>

        <button type="button" class="menu-entry" (click)="deletionDialog.open()">
          <svg lucidePackageMinus [size]="20"></svg>
          <ng-container i18n="@@games.builds.title">Delete a build</ng-container>
        </button>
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
      <button type="button" class="menu-entry" (click)="updateDialog.open()">
        <svg lucidePackageCheck [size]="20"></svg>
        <ng-container i18n="@@games.owner.update">Update builds</ng-container>
      </button>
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
    this.store.patchGame({ images });
    // Only the record tells the stored names of the new ones.
    if (this.store.isPendingGame()) this.refreshGame();
  }

  protected applyDeletedVideo(video: string): void {
    const videos = this.store.game()!.videos.filter((kept) => kept !== video);
    this.store.patchGame({ videos });
  }

  protected applyDeletedVersion(platform: BuildPlatform): void {
    this.store.patchGame({ [`${platform}File`]: null, [`${platform}Version`]: '' });
  }

  protected applyNewVersion(versions: GameVersions): void {
    this.store.patchGame(versions);
    // Only the record tells the names under which the new files are kept.
    this.refreshGame();
  }

  protected applyUpdatedVideo(videos: string[]): void {
    this.store.patchGame({ videos });
  }

  private refreshGame(): void {
    this.store.refreshGame().catch((failure: unknown) => console.error(failure));
  }
}
