/*
 * Collects new archives, versions and executable names for a game's builds and hands those that
 * should go out to a store of its own. An effect watches the game's inputs and calls show(), which
 * resets the form for another game and merely follows new versions of the same one. Texts typed
 * before a reload wait in kept until show() meets their game. updateGame() picks the builds,
 * checks their versions and starts the store, whose success hook remembers what was sent before it
 * emits the new versions and closes the dialog.
 */
import { DecimalPipe } from '@angular/common';
import {
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { FormControl, ReactiveFormsModule, type ValidatorFn, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideX } from '@ui-kit/icons';
import { LucideFileArchive } from '@ui-kit/icons/tool-icons';
import {
  atLeastOneRequiredValidator,
  requiredIfFirstExistsValidator,
} from '@kernel/forms/group-validators';
import { RecordForm } from '@kernel/forms/record-form';
import { InvalidGameVersionError } from '@kernel/errors/domain-errors';
import { lookAfter } from '@kernel/forms/typed-work';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import type { GameVersions } from '@kernel/records/game';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { UPDATED_BUILDS } from './updated-builds';
import { refusalText } from '../shared/refusal-text';
import { UpdateGameFilesStore } from './update-game-files.store';

const MEBIBYTE = 1024 * 1024;
/**
 * Inclusive: 60 characters pass, 61 are refused in isRefused().
 */
const MAX_VERSION_LENGTH = 60;

/**
 * A factory, because each entry of the form needs a control instance of its own.
 */
const file = () => new FormControl<File | null>(null);
const text = (validators: ValidatorFn[] = []) =>
  new FormControl('', { nonNullable: true, validators });
const executable = () => text([Validators.maxLength(160)]);

type NewVersions = Record<`${BuildPlatform}Version`, string>;

/**
 * Serves both as the reset values of the form and as the state of sent before a first update. The
 * HTML build has no executable name, and versions are left out because they come from the inputs.
 */
const NOTHING_SENT = {
  windowsFile: null as File | null,
  linuxFile: null as File | null,
  macFile: null as File | null,
  htmlFile: null as File | null,
  windowsExecutableName: '',
  linuxExecutableName: '',
  macExecutableName: '',
};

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
  /** The versions of the builds that were replaced. */
  readonly gameUpdated = output<GameVersions>();

  protected readonly store = inject(UpdateGameFilesStore);
  private readonly toasts = inject(ToastService);
  protected readonly fields = UPDATED_BUILDS;
  protected readonly removeLabel = $localize`:@@publishing.update.removeFile:Remove file`;

  /**
   * The validators sit on the group, since each rule spans several controls: one of the files must
   * be there, and a file is paired with its version and, where the build has one, its executable
   * name.
   */
  protected readonly form = new RecordForm(
    {
      windowsFile: file(),
      linuxFile: file(),
      macFile: file(),
      htmlFile: file(),
      windowsVersion: text(),
      macVersion: text(),
      linuxVersion: text(),
      htmlVersion: text(),
      windowsExecutableName: executable(),
      linuxExecutableName: executable(),
      macExecutableName: executable(),
    },
    [
      atLeastOneRequiredValidator(UPDATED_BUILDS.map(({ file }) => file)),
      ...UPDATED_BUILDS.flatMap(({ file, version, executable }) => [
        requiredIfFirstExistsValidator(file, version.control),
        ...(executable ? [requiredIfFirstExistsValidator(file, executable.control)] : []),
      ]),
    ],
  );

  /** As they are now. */
  private readonly versions = computed<NewVersions>(() => ({
    windowsVersion: this.gameWindowsVersion() ?? '',
    linuxVersion: this.gameLinuxVersion() ?? '',
    macVersion: this.gameMacVersion() ?? '',
    htmlVersion: this.gameHtmlVersion() ?? '',
  }));
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** What the form is about. The numbers of published games and of those in waiting overlap. */
  private shownGame = '';
  /** What was typed before a reload, by its game, until that one is shown. */
  private kept: Readonly<Record<string, object>> = {};
  /** Files and names stay in the form after an update; they are no changes then. */
  private sent: typeof NOTHING_SENT = NOTHING_SENT;

  constructor() {
    // Restored texts go to kept and not into the form, because required inputs can't be read in
    // the constructor and the game is therefore not known yet.
    lookAfter(
      { changes: () => this.typedTexts(), patchValue: (kept) => (this.kept = { ...kept }) },
      { place: 'build-update', asksNothing: true },
    ).restore();
    effect(() => {
      // The prefix keeps overlapping numbers apart: a waiting game 7 becomes "pending-7", a
      // published one "7".
      const game = `${this.isPendingGame() ? 'pending-' : ''}${this.gameId()}`;
      const versions = this.versions();
      // Only the game and its versions may trigger the effect; signals that show() reads on its
      // way must not.
      untracked(() => this.show(game, versions));
    });
  }

  private show(game: string, versions: NewVersions): void {
    // Archives that were chosen for one game never go to another.
    if (game !== this.shownGame) {
      this.sent = NOTHING_SENT;
      // The versions are spread last, so each version field starts with the current version.
      this.form.reset({ ...NOTHING_SENT, ...versions });
    }
    // Also runs for the same game, when its versions change after an update. The files and names
    // of the last update are part of the record, so they don't count as changes.
    this.form.follow({ ...this.sent, ...versions });
    this.shownGame = game;
    // Takes the entry of this game out of kept, so that it is applied once and the texts of other
    // games go on waiting.
    const { [game]: typed, ...others } = this.kept;
    this.kept = others;
    if (!typed) return;
    this.form.patchValue(typed);
    // Opens the dialog in a later task, after the running effect has ended.
    setTimeout(() => this.dialog().open());
  }

  /** Whoever has closed the dialog doesn't miss them. */
  private typedTexts(): Readonly<Record<string, object>> {
    const changes = this.form.changes();
    // A chosen file alone is not worth keeping; at least one changed text is needed.
    const hasTexts = Object.values(changes).some((value) => typeof value === 'string');
    const isOpen = this.host.closest('dialog')?.open;
    return isOpen && hasTexts ? { [this.shownGame]: changes } : {};
  }

  /**
   * Rounds down: 5.5 MiB shows as 5, and a file below one mebibyte as 0.
   */
  protected readonly sizeInMebibytes = ({ size }: File) => Math.trunc(size / MEBIBYTE);

  protected updateGame(): void {
    // One snapshot serves the whole run. The success hook uses it too, so edits made during the
    // upload don't get recorded as sent.
    const values = this.form.getRawValue();
    const { windowsVersion, linuxVersion, macVersion, htmlVersion } = values;
    const builds = this.buildsToSend();
    // Gives null for a build that stays, even if its file is still in the form; the store skips
    // builds without a file.
    const fileOf = (name: `${BuildPlatform}File`) =>
      builds.some(({ file }) => file === name) ? values[name] : null;
    const replaced = builds.map(({ version }) => version.control);
    // The server refuses them, too, but only once all builds are sent.
    if (replaced.some((name) => this.isRefused(name, values[name]))) {
      this.explain(new InvalidGameVersionError());
      return;
    }
    this.store.updateGameFiles(
      {
        gameId: this.gameId(),
        title: this.gameTitle(),
        isPendingGame: this.isPendingGame(),
        isJamGame: this.isJamGame(),
        builds: {
          windows: {
            file: fileOf('windowsFile'),
            version: windowsVersion,
            executableName: values.windowsExecutableName,
          },
          linux: {
            file: fileOf('linuxFile'),
            version: linuxVersion,
            executableName: values.linuxExecutableName,
          },
          mac: {
            file: fileOf('macFile'),
            version: macVersion,
            executableName: values.macExecutableName,
          },
          html: { file: fileOf('htmlFile'), version: htmlVersion, executableName: '' },
        },
      },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@publishing.update.done.title:Upload Completed`,
            $localize`:@@publishing.update.done.text:Game updated successfully`,
          );
          // Must come before the emit: new versions may return through the inputs, and show() then
          // follows the form with sent.
          this.sent = values;
          this.form.settle(values);
          // Holds just the replaced builds, such as { linuxVersion: '3' } when only the Linux
          // build went out.
          this.gameUpdated.emit(Object.fromEntries(replaced.map((name) => [name, values[name]])));
          this.dialog().close();
        },
        onError: (failure) => this.explain(failure),
      },
    );
  }

  /** The form keeps what the last update has sent: it doesn't go out again with another build. */
  private buildsToSend() {
    const { controls } = this.form;
    const changes = this.form.changes();
    const chosen = UPDATED_BUILDS.filter(({ file }) => controls[file].value);
    // For example, Windows was sent before and its file is still chosen: picking a Linux archive
    // then sends Linux alone. A build without an executable name checks its file's name twice
    // instead, which changes nothing.
    const changed = chosen.filter(({ file, version, executable }) =>
      [file, version.control, executable?.control ?? file].some((name) => name in changes),
    );
    // With no change at all, every chosen build goes out again.
    return changed.length > 0 ? changed : chosen;
  }

  private isRefused(name: keyof NewVersions, version: string): boolean {
    // Checked first, so the limit holds for waiting games as well.
    if (version.length > MAX_VERSION_LENGTH) return true;
    // Of a game in waiting, the build may be missing that its version was given for.
    return !this.isPendingGame() && version === this.versions()[name];
  }

  private explain(failure: Error): void {
    // A known refusal has its own title and text; any other failure goes to the general toast.
    const refusal = refusalText(failure);
    if (refusal) this.toasts.error(...refusal);
    else this.toasts.failure(failure);
  }
}
