import { Component, effect, inject, input, output } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { GenreBoxesComponent } from '@features/publishing/index';
import { requiredIfFirstExistsValidator } from '@kernel/forms/group-validators';
import type { Genre } from '@kernel/records/genre';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import type { AdminGame } from '../data/admin.records';
import { parseRequirements } from '../data/requirements';
import { EditFrameComponent } from '../forms/edit-frame.component';
import { EditStore } from '../forms/edit.store';
import { FilePickerComponent } from '../forms/file-picker.component';
import { chosenGenres } from './chosen-genres';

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
  private readonly toasts = inject(ToastService);
  private readonly builder = inject(NonNullableFormBuilder);
  protected readonly form = this.builder.group(
    {
      title: ['', [Validators.required, Validators.maxLength(50)]],
      shortDescription: ['', Validators.required],
      description: ['', Validators.required],
      requirements: ['', Validators.required],
      version: [''],
      imageCover: [null as File | null],
      gameFile: [null as File | null],
    },
    { validators: requiredIfFirstExistsValidator('gameFile', 'version') },
  );
  /** Beside the form: they are saved with it, but alone are nothing to save. */
  protected readonly genreForm = this.builder.control<readonly number[]>([]);
  protected readonly errorOf = errorTexts({
    required: $localize`:@@administration.required:You must enter a value`,
  });

  constructor() {
    effect(() => {
      const { title, shortDescription, description, requirements, version, windowsFileUrl } =
        this.game();
      // A game for browsers alone has no version to tell.
      this.form.controls.version.setValidators(windowsFileUrl ? Validators.required : null);
      this.form.reset({
        title,
        shortDescription,
        description,
        requirements: JSON.stringify(requirements, null, 2),
        version,
      });
    });
    effect(() => {
      const { genresNames } = this.game();
      const own = this.genres().filter(({ name }) => genresNames.includes(name));
      this.genreForm.setValue(own.map(({ id }) => id));
    });
  }

  protected updateGame(): void {
    const { imageCover, gameFile, ...texts } = this.form.getRawValue();
    const game = this.game();
    const genres = chosenGenres(this.genres(), this.genreForm.value);
    let requirements: AdminGame['requirements'];
    try {
      requirements = parseRequirements(texts.requirements);
    } catch (error) {
      return this.toasts.failure(error);
    }
    void this.store.editGame(
      {
        id: game.id,
        ...texts,
        genres,
        developer: game.developer.id,
        engine: game.engine,
        technologies: game.technologies,
        cover: imageCover ?? undefined,
        windowsFile: gameFile ?? undefined,
      },
      {
        onSuccess: ({ newCover, newWindowsFile }) => {
          this.dialog().close();
          this.gameEdited.emit({
            ...game,
            ...texts,
            requirements,
            genresNames: genres.names,
            coverUrl: newCover || game.coverUrl,
            windowsFileUrl: newWindowsFile || game.windowsFileUrl,
          });
        },
      },
    );
  }
}
