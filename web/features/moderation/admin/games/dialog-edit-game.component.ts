/*
 * Edits one game in a dialog and sends only what was changed. The form follows the `game` input;
 * on saving, the stored row is read first, then the changes are taken, the requirements parsed and
 * the request sent. After a success the form is settled, the dialog closes unless more was typed,
 * and the merged row goes out through `gameEdited`.
 */
import { Component, effect, inject, input, output } from '@angular/core';
import {
  type AbstractControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  type ValidationErrors,
  Validators,
} from '@angular/forms';
import { GenreBoxesComponent } from '@features/publishing/shared/index';
import { requiredIfFirstExistsValidator } from '@kernel/forms/group-validators';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordForm } from '@kernel/forms/record-form';
import type { Genre } from '@kernel/records/genre';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import type { AdminGame } from '../data/admin.records';
import { parseRequirements } from '../data/requirements';
import { AdminPanelStore } from '../admin-panel.store';
import { EditFrameComponent } from '../forms/edit-frame.component';
import { EditStore } from '../forms/edit.store';
import { FilePickerComponent } from '../forms/file-picker.component';
import { chosenGenres } from './chosen-genres';

const MAX_TITLE = 50;

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'edit-game-dialog',
  imports: [
    EditFrameComponent,
    FieldComponent,
    FilePickerComponent,
    GenreBoxesComponent,
    ReactiveFormsModule,
  ],
  providers: [EditStore],
  styles: `
    .pickers {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3);
    }
  `,
  templateUrl: './dialog-edit-game.component.html',
})
export class DialogEditGame {
  readonly dialog = input.required<DialogComponent>();
  readonly game = input.required<AdminGame>();
  readonly genres = input.required<readonly Genre[]>();
  readonly gameEdited = output<AdminGame>();

  protected readonly store = inject(EditStore);
  private readonly panel = inject(AdminPanelStore);
  private readonly others = inject(OthersChanges);
  private readonly toasts = inject(ToastService);
  protected readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      title: ['', [Validators.required, (title: AbstractControl) => this.checkLength(title)]],
      shortDescription: ['', Validators.required],
      description: ['', Validators.required],
      requirements: ['', Validators.required],
      version: [''],
      genres: [[] as readonly number[]],
      imageCover: [null as File | null],
      gameFile: [null as File | null],
    }).controls,
    requiredIfFirstExistsValidator('gameFile', 'version'),
  );
  protected readonly errorOf = errorTexts({
    required: $localize`:@@administration.required:You must enter a value`,
    maxlength: $localize`:@@administration.tooLong:At most 50 characters`,
  });
  protected readonly noBuild = $localize`:@@administration.noBuild:Select the file of this version, too`;

  /**
   * Runs again when `game` or `genres` changes, as `fieldsOf` reads both. The validity is computed
   * anew at the end because `setValidators` alone doesn't do so.
   */
  constructor() {
    effect(() => {
      const game = this.game();
      // A game for browsers alone has no version to tell.
      this.form.controls.version.setValidators(game.windowsFileUrl ? Validators.required : null);
      this.form.follow(this.fieldsOf(game));
      this.form.controls.version.updateValueAndValidity();
    });
  }

  /** Genres are saved with the rest, but alone are nothing to save. */
  protected get canSave(): boolean {
    // With only `genres` changed this gives false; with `genres` and `title` changed, a valid form
    // can be saved.
    const changed = Object.keys(this.form.changes());
    return this.form.valid && !this.lacksBuild && changed.some((name) => name !== 'genres');
  }

  /** A version without it would be lost. */
  protected get lacksBuild(): boolean {
    // For a game without a Windows build, typing version "1.2" gives true until a file is chosen.
    // With a stored build it is false.
    const { version, gameFile } = this.form.changes();
    return !!version && !gameFile && !this.game().windowsFileUrl;
  }

  protected async updateGame(): Promise<void> {
    // Reading the stored row before sending lets `mayReplace` decide about changes that others
    // made since the dialog was opened. If the read yields no row, `latest` goes on with the one
    // shown.
    const game = await this.store.latest(this.game(), this.panel.games, (stored) =>
      this.others.mayReplace(this.form, this.fieldsOf(stored)),
    );
    if (!game) return;
    // Taken after the wait, so what was typed during the read is saved too. The same object is
    // settled later, which keeps the form's state in step with what was sent.
    const changes = this.form.changes();
    const { imageCover, gameFile, genres: ids, ...texts } = changes;
    // Stays undefined when the ticks weren't changed; the emitted row then keeps its stored names.
    const genres = ids && chosenGenres(this.genres(), ids);
    let { requirements } = game;
    try {
      // Parsed before anything is sent, so a text such as [1], which is no record, ends in a
      // toast. The request carries the typed text; the parsed record is for the emitted row.
      if (texts.requirements) requirements = parseRequirements(texts.requirements);
    } catch (error) {
      return this.toasts.failure(error);
    }
    void this.store.editGame(
      {
        id: game.id,
        ...texts,
        genres,
        // A new build needs it, changed or not.
        version: gameFile ? this.form.controls.version.value : texts.version,
        cover: imageCover ?? undefined,
        windowsFile: gameFile ?? undefined,
      },
      {
        onSuccess: ({ newCover, newWindowsFile }) => {
          this.form.settle(changes);
          // What was typed during the save is another change.
          if (!this.form.hasChanges) this.dialog().close();
          // Later entries win: the stored row, then the sent texts, then the server's answer.
          // `requirements` must follow `texts`, which holds it as JSON text and not as a record.
          this.gameEdited.emit({
            ...game,
            ...texts,
            requirements,
            genresNames: genres?.names ?? game.genresNames,
            coverUrl: newCover || game.coverUrl,
            windowsFileUrl: newWindowsFile || game.windowsFileUrl,
            // The server keeps none without a build.
            version: newWindowsFile && (texts.version ?? game.version),
          });
        },
      },
    );
  }

  /**
   * Gives a row the shape of the form, both for following it and for comparing it with the stored
   * one. Genres are turned from names into ids, and a name that isn't in the list is dropped. The
   * pickers start at null, so a chosen file is a change.
   */
  private fieldsOf(game: AdminGame) {
    return {
      title: game.title,
      shortDescription: game.shortDescription,
      description: game.description,
      requirements: JSON.stringify(game.requirements, null, 2),
      version: game.version,
      genres: this.genres()
        .filter(({ name }) => game.genresNames.includes(name))
        .map(({ id }) => id),
      imageCover: null,
      gameFile: null,
    };
  }

  /** Developers give longer titles, which stay as they are. */
  private checkLength(title: AbstractControl<string>): ValidationErrors | null {
    const { length } = title.value;
    // The length is tested first for a reason: the form is built with an empty title before `game`
    // is set, and reading the input then would throw. A stored title of 60 characters passes
    // unchanged, but one edited down to 55 gets the `maxlength` error.
    return length > MAX_TITLE && title.value !== this.game().title
      ? Validators.maxLength(MAX_TITLE)(title)
      : null;
  }
}
