/*
 * Offers the builds a game has and deletes the chosen one. The choice lives in the store, which
 * makes the request and gives back the platform it deleted. This component then tells the user,
 * informs its parent and closes. The version inputs belong to the parent: nothing here empties
 * them, so the parent has to act on the output for the build to leave the list.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { LastGameVersionError } from '@kernel/errors/domain-errors';
import { BUILD_PLATFORMS, type BuildPlatform } from '@kernel/ports/build-upload';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PlatformComponent } from '../platforms/platform.component';
import { DeleteGameVersionStore } from './delete-game-version.store';

/**
 * Null, undefined and an empty text alike mean that there is no build, as the list of builds keeps
 * truthy versions.
 */
type Version = string | null | undefined;

/** Removes the build of one platform from a game. */
@Component({
  selector: 'qg-delete-game-version-dialog',
  imports: [DialogHeaderComponent, LoaderComponent, PlatformComponent],
  providers: [DeleteGameVersionStore],
  templateUrl: './dialog-delete-game-version.component.html',
  styleUrl: './dialog-delete-game-version.component.css',
})
export class DialogDeleteGameVersion {
  readonly dialog = input.required<DialogComponent>();
  readonly gameId = input.required<number>();
  /**
   * The list of builds reads these four inputs by a name put together from the platform, so
   * "windows" needs windowsVersion. Renaming one, or adding a platform, has to be done on both
   * sides.
   */
  readonly windowsVersion = input.required<Version>();
  readonly linuxVersion = input.required<Version>();
  readonly macVersion = input.required<Version>();
  readonly htmlVersion = input.required<Version>();
  readonly versionDeleted = output<BuildPlatform>();

  protected readonly store = inject(DeleteGameVersionStore);
  private readonly toasts = inject(ToastService);

  /** The builds that the game has. */
  protected readonly builds = computed(() =>
    BUILD_PLATFORMS.map((platform) => ({
      platform,
      version: this[`${platform}Version`](),
    })).filter(({ version }) => version),
  );

  protected deleteVersion(): void {
    void this.store.deleteVersion(
      { gameId: this.gameId() },
      {
        onSuccess: (version) => {
          this.toasts.success(SUCCESS, $localize`:@@games.builds.deleted:Build deleted correctly`);
          this.versionDeleted.emit(version);
          // Clears the choice, so that a reopened dialog does not still point at the deleted
          // build.
          this.store.setVersionToDelete('none');
          this.dialog().close();
        },
        onError: (error) => this.explain(error),
      },
    );
  }

  /**
   * The refusal to delete a last build gets its own explanation with a way out; other errors go to
   * the general toast. The dialog stays open and the choice is kept.
   */
  private explain(error: Error): void {
    if (error instanceof LastGameVersionError) {
      this.toasts.error(
        $localize`:@@games.builds.last:Last build`,
        $localize`:@@games.builds.last.text:A game keeps at least one build. Upload another one first.`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
