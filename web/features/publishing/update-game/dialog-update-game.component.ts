import { DecimalPipe } from '@angular/common';
import { Component, effect, inject, input, output } from '@angular/core';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideFileArchive, LucideX } from '@ui-kit/icons';
import {
  atLeastOneRequiredValidator,
  requiredIfFirstExistsValidator,
} from '@kernel/forms/group-validators';
import type { GameVersions } from '@kernel/records/game';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { BUILDS } from '../shared/builds';
import { refusalText } from '../shared/refusal-text';
import { UpdateGameFilesStore } from './update-game-files.store';

const MEBIBYTE = 1024 * 1024;

const file = () => new FormControl<File | null>(null);

/** Replaces builds of a game with new archives. */
@Component({
  selector: 'qg-update-game-dialog',
  imports: [
    DecimalPipe,
    DialogHeaderComponent,
    FieldComponent,
    LoaderComponent,
    LucideFileArchive,
    LucideX,
    ReactiveFormsModule,
    RouterLink,
  ],
  providers: [UpdateGameFilesStore],
  templateUrl: './dialog-update-game.component.html',
  styleUrl: './dialog-update-game.component.css',
})
export class DialogUpdateGame {
  readonly dialog = input.required<DialogComponent>();
  readonly gameId = input.required<number>();
  readonly gameTitle = input.required<string>();
  readonly gameWindowsVersion = input.required<string | null | undefined>();
  readonly gameLinuxVersion = input.required<string | null | undefined>();
  readonly gameMacVersion = input.required<string | null | undefined>();
  readonly gameHtmlVersion = input.required<string | null | undefined>();
  readonly isPendingGame = input.required<boolean>();
  /** The game that awaits approval takes part in a jam. */
  readonly isJamGame = input.required<boolean>();
  readonly gameUpdated = output<Required<GameVersions>>();

  protected readonly store = inject(UpdateGameFilesStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly toasts = inject(ToastService);
  protected readonly fields = BUILDS;

  protected readonly form = this.forms.group(
    {
      windowsFile: file(),
      linuxFile: file(),
      macFile: file(),
      htmlFile: file(),
      windowsVersion: '',
      macVersion: '',
      linuxVersion: '',
      htmlVersion: '',
      windowsExecutableName: ['', Validators.maxLength(160)],
      linuxExecutableName: ['', Validators.maxLength(160)],
      macExecutableName: ['', Validators.maxLength(160)],
    },
    {
      validators: [
        atLeastOneRequiredValidator(BUILDS.map(({ file }) => file)),
        ...BUILDS.flatMap(({ file, version, executable }) => [
          requiredIfFirstExistsValidator(file, version.control),
          ...(executable ? [requiredIfFirstExistsValidator(file, executable.control)] : []),
        ]),
      ],
    },
  );

  constructor() {
    let shownGame: number | undefined;
    effect(() => {
      const gameId = this.gameId();
      const versions = {
        windowsVersion: this.gameWindowsVersion() ?? '',
        linuxVersion: this.gameLinuxVersion() ?? '',
        macVersion: this.gameMacVersion() ?? '',
        htmlVersion: this.gameHtmlVersion() ?? '',
      };
      // Archives that were chosen for one game never go to another.
      if (gameId === shownGame) this.form.patchValue(versions);
      else this.form.reset(versions);
      shownGame = gameId;
    });
  }

  protected readonly sizeInMebibytes = ({ size }: File) => Math.trunc(size / MEBIBYTE);

  protected updateGame(): void {
    const values = this.form.getRawValue();
    const { windowsVersion, linuxVersion, macVersion, htmlVersion } = values;
    this.store.updateGameFiles(
      {
        gameId: this.gameId(),
        title: this.gameTitle(),
        isPendingGame: this.isPendingGame(),
        isJamGame: this.isJamGame(),
        builds: {
          windows: {
            file: values.windowsFile,
            version: windowsVersion,
            executableName: values.windowsExecutableName,
          },
          linux: {
            file: values.linuxFile,
            version: linuxVersion,
            executableName: values.linuxExecutableName,
          },
          mac: {
            file: values.macFile,
            version: macVersion,
            executableName: values.macExecutableName,
          },
          html: { file: values.htmlFile, version: htmlVersion, executableName: '' },
        },
      },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@publishing.update.done.title:Upload Completed`,
            $localize`:@@publishing.update.done.text:Game updated successfully`,
          );
          this.gameUpdated.emit({ linuxVersion, windowsVersion, htmlVersion, macVersion });
          this.dialog().close();
        },
        onError: (failure) => {
          const refusal = refusalText(failure);
          if (refusal) this.toasts.error(...refusal);
          else this.toasts.failure(failure);
        },
      },
    );
  }
}
