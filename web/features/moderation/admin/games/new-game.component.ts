/*
 * Keeps a half-filled game in GameDraft, apart from the component that shows it, and turns it into
 * one creation request. The developer is held twice: as typed text in the form, and as the user
 * the validator found, in a signal. The found user supplies the id that is sent, so createNewGame
 * depends on the lookup having succeeded first.
 */
import { Component, Injectable, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { GenreBoxesComponent } from '@features/publishing/shared/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { RecordForm } from '@kernel/forms/record-form';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { QueryBus } from '@kernel/queries/query-bus';
import type { UserSearchResult } from '@kernel/records/user';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { AdminPanelStore } from '../admin-panel.store';
import { FilePickerComponent } from '../forms/file-picker.component';
import { lookAfterDraft } from '../forms/look-after-draft';
import { chosenGenres } from './chosen-genres';
import { developerValidator } from './developer-search';

/** A new game while it is filled in. The page keeps it when another of its views is opened. */
@Injectable()
export class GameDraft {
  readonly isOpen = signal(false);
  /** Whom the Developer field names. */
  readonly developer = signal<UserSearchResult | undefined>(undefined);

  /**
   * Angular starts the asynchronous developer lookup only once the required check has passed, so
   * an empty field asks nothing. A cover may stay null, while the file may not.
   */
  readonly form = new RecordForm(
    inject(NonNullableFormBuilder).group({
      title: ['', [Validators.required, Validators.maxLength(50)]],
      shortDescription: ['', Validators.required],
      description: ['', Validators.required],
      requirements: ['', Validators.required],
      developer: [
        '',
        Validators.required,
        developerValidator(inject(QueryBus), (user) => this.developer.set(user)),
      ],
      version: ['', Validators.required],
      file: [null as File | null, Validators.required],
      cover: [null as File | null],
      genres: [[] as readonly number[]],
    }).controls,
  );

  constructor() {
    // The form must exist by now, because it is what gets restored; the result becomes the first
    // value of isOpen.
    this.isOpen.set(lookAfterDraft(this.form, 'new-game').restore());
  }

  /**
   * The controls are non-nullable, so reset() brings back initial values such as '' and []. The
   * found developer lives outside the form and has to be cleared as well, or it would remain for
   * the next game.
   */
  empty(): void {
    this.form.reset();
    this.developer.set(undefined);
  }
}

@Component({
  selector: 'app-new-game',
  imports: [
    FieldComponent,
    FilePickerComponent,
    GenreBoxesComponent,
    ReactiveFormsModule,
    SrcsetPipe,
  ],
  styleUrl: '../forms/new-record.css',
  templateUrl: './new-game.component.html',
})
export class NewGameComponent {
  protected readonly store = inject(AdminPanelStore);
  protected readonly draft = inject(GameDraft);
  protected readonly form = this.draft.form;
  protected readonly avatars = `${AppConstants.BUCKET}/users/`;
  protected readonly errorOf = errorTexts({
    unknownUser: 'There is no user with that name',
    severalUsers: 'Several users have that name: give the number instead',
    unreachable: 'The name could not be checked: type it again',
  });

  protected createNewGame(): void {
    const developer = this.draft.developer();
    if (!developer) return;
    // The typed developer name stays in texts, so the developer property must follow the spread to
    // replace it: 'ana' becomes 7 if user 7 was found.
    const { file, cover, genres, ...texts } = this.form.getRawValue();
    void this.store.createGame(
      {
        ...texts,
        developer: developer.id,
        engine: 'Unity',
        technologies: ['C++'],
        genres: chosenGenres(this.store.genres(), genres),
        cover: cover ?? undefined,
        windowsFile: file ?? undefined,
      },
      developer.nick,
      {
        // Emptying waits for success, so a failed creation leaves what was typed in place.
        onSuccess: () => {
          this.draft.empty();
          this.draft.isOpen.set(false);
        },
      },
    );
  }
}
