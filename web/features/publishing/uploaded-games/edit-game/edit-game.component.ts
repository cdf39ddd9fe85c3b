import { Component, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { InvalidVideoUrlError } from '@kernel/errors/domain-errors';
import {
  addressValidator,
  notBlankValidator,
  screenResolutionValidator,
} from '@kernel/forms/control-validators';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import type { EachOf, GameField } from '@kernel/games/game-fields';
import { NOTHING_NAMED } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { DevelopedGame } from '@kernel/records/game';
import { ToastService } from '@kernel/toasts/toast.service';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { OpenTasksComponent } from '@ui-kit/wizard/open-tasks.component';
import { debounceTime } from 'rxjs';
import { errorOf, sizeValidator, teamSizeValidators } from '../../shared/field-errors';
import { CHOOSE_ADDRESS, TASKS, openOnes } from '../../shared/game-tasks';
import { GenreBoxesComponent } from '../../shared/genre-boxes/genre-boxes.component';
import {
  MadeWithFieldsComponent,
  madeWithValidator,
} from '../../shared/made-with/made-with-fields.component';
import { CoverPickerComponent, MAX_COVER_SIZE } from '../../shared/pictures/cover-picker.component';
import { PickedPicture } from '../../shared/pictures/picked-picture';
import {
  RequirementsFieldsComponent,
  storageValidator,
} from '../../shared/requirements/requirements-fields.component';
import { richTextConfig } from '../../shared/rich-text-config';
import { SUCCESS } from '../texts';
import { type GameInformation, UploadedGamesStore } from '../uploaded-games.store';
import { CollaboratorsComponent } from './collaborators.component';
import { NewScreenshots } from '../../shared/pictures/new-screenshots';
import { ScreenshotsComponent } from './screenshots.component';
import { VideosComponent } from './videos.component';

const MAX_FAVICON_SIZE = 1024 * 1024;

const FIELDS_WITH_TASKS = Object.keys(TASKS) as (keyof typeof TASKS)[];

/** Changes the selected game. What takes effect at once has its own buttons; the rest waits for the save. */
@Component({
  selector: 'app-edit-game',
  imports: [
    CollaboratorsComponent,
    CoverPickerComponent,
    DropdownComponent,
    GamePicturePipe,
    GenreBoxesComponent,
    MadeWithFieldsComponent,
    OpenTasksComponent,
    ReactiveFormsModule,
    RequirementsFieldsComponent,
    RichTextComponent,
    ScreenshotsComponent,
    VideosComponent,
  ],
  templateUrl: './edit-game.component.html',
  styleUrl: './edit-game.component.css',
})
export class EditGameComponent {
  protected readonly store = inject(UploadedGamesStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly toasts = inject(ToastService);

  protected readonly gameForm = this.forms.group({
    title: ['', [Validators.required, notBlankValidator, Validators.maxLength(60)]],
    shortDescription: ['', [Validators.required, notBlankValidator, Validators.maxLength(320)]],
    description: ['', [Validators.required, sizeValidator(5_000_000)]],
    genres: [[] as readonly number[], Validators.required],
    madeWith: [NOTHING_NAMED, madeWithValidator],
    visibility: 0,
    commentsActive: false,
    votesActive: true,
    requirements: [NO_REQUIREMENTS, storageValidator],
    urlIdentifier: new FormControl<string | null>(null, addressValidator),
    teamSize: new FormControl<number | string | null>(null, teamSizeValidators),
    htmlDownloadable: true,
    htmlResolution: ['', screenResolutionValidator],
  });

  protected readonly cover = new PickedPicture(MAX_COVER_SIZE);
  protected readonly favicon = new PickedPicture(MAX_FAVICON_SIZE);
  protected readonly screenshots = new NewScreenshots();
  /** Newest first. */
  protected readonly videosToAdd = signal<readonly string[]>([]);

  protected readonly errorOf = errorOf;
  protected readonly richTextConfig = richTextConfig;
  protected readonly visibilities = [
    { label: $localize`:@@uploaded-games.edit.public:Public`, value: 0 },
    { label: $localize`:@@uploaded-games.edit.private:Private`, value: 1 },
  ];

  constructor() {
    let shownGame: number | undefined;
    effect(() => {
      const game = this.store.selectedGame();
      // Answers of the back end change the record of the same game; the form keeps what was typed.
      if (game && game.id !== shownGame) untracked(() => this.patchGameForm(game));
      shownGame = game?.id;
    });

    this.gameForm.controls.urlIdentifier.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((word) => this.checkUrlIdentifier(word));
  }

  /** Starts the game afresh: nothing waits for a save. */
  private patchGameForm(game: DevelopedGame): void {
    this.cover.drop();
    this.favicon.drop();
    this.screenshots.drop();
    this.videosToAdd.set([]);
    this.store.dropNewCollaborators();
    this.gameForm.reset({
      title: game.title,
      shortDescription: game.shortDescription,
      description: game.description,
      genres: game.genres.map(({ id }) => id).sort((a, b) => a - b),
      madeWith: { engine: game.engine, technologies: game.technologies },
      visibility: game.isPrivate ? 1 : 0,
      commentsActive: game.commentsActive,
      votesActive: game.votesActive,
      requirements: { ...NO_REQUIREMENTS, ...game.requirements },
      urlIdentifier: game.urlIdentifier ?? null,
      teamSize: game.teamSize,
      htmlDownloadable: game.htmlDownloadable,
      htmlResolution: game.htmlVersion ? game.htmlResolution : '',
    } satisfies EachOf<keyof typeof this.gameForm.controls>);
  }

  private checkUrlIdentifier(word: string | null): void {
    const { urlIdentifier } = this.gameForm.controls;
    if (!word || urlIdentifier.hasError('kebabCase')) return;
    void this.store.checkIfUrlIdentifierExists(toKebabCase(word), {
      onSuccess: (isTaken) => {
        // The answer to an older text says nothing about this one.
        if (urlIdentifier.value === word) {
          urlIdentifier.setErrors(isTaken ? { urlInvalid: true } : null);
        }
      },
      onError: () => undefined,
    });
  }

  protected handleFaviconFile(files: FileList | null): void {
    const file = files?.item(0);
    if (!file) return;
    void this.favicon.take(file);
    this.gameForm.markAsDirty();
  }

  protected faviconAddress(): string {
    const { id, favicon } = this.store.selectedGame()!;
    const stored = favicon ? `${AppConstants.BUCKET}/games/${id}/${favicon}` : 'assets/favicon.ico';
    return this.favicon.preview() ?? stored;
  }

  protected hasChanges(): boolean {
    return this.gameForm.dirty || this.videosToAdd().length > 0;
  }

  /** What keeps the developer from saving. */
  protected openTasks(): string[] {
    const { controls } = this.gameForm;
    return openOnes([
      [
        !this.cover.isValid(),
        $localize`:@@uploaded-games.edit.todo.cover:Select a cover under 4MB`,
      ],
      ...FIELDS_WITH_TASKS.flatMap((name) => TASKS[name](controls[name])),
      [controls.urlIdentifier.hasError('urlInvalid'), CHOOSE_ADDRESS],
      [
        !this.screenshots.isValid(),
        $localize`:@@uploaded-games.edit.todo.images:Remove the new images over 4MB`,
      ],
      [
        !this.favicon.isValid(),
        $localize`:@@uploaded-games.edit.todo.favicon:Select a favicon under 1MB`,
      ],
    ]);
  }

  protected updateGame(gameId: number): void {
    const informationToUpdate = this.informationToUpdate();
    const forgetSent = this.pendingItems();
    // What is typed while the save runs is a new change.
    this.gameForm.markAsPristine();
    void this.store.updateGame(
      { gameId, informationToUpdate },
      {
        onSuccess: () => {
          this.toasts.success(SUCCESS, $localize`:@@uploaded-games.edit.saved:Updated correctly`);
          forgetSent();
        },
        onError: (error) => {
          if (this.store.selectedGame()?.id === gameId) this.gameForm.markAsDirty();
          if (error instanceof InvalidVideoUrlError) {
            this.toasts.error(
              $localize`:@@uploaded-games.edit.badVideo.title:Invalid video`,
              $localize`:@@uploaded-games.edit.badVideo.text:Video URL is not valid`,
            );
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }

  /** Remembers what waits for the save now; once it is saved, only that is dropped. */
  private pendingItems(): () => void {
    const [cover, favicon] = [this.cover.file(), this.favicon.file()];
    const [pictures, videos] = [this.screenshots.pictures(), this.videosToAdd()];
    return () => {
      if (this.cover.file() === cover) this.cover.drop();
      // The stored icon keeps its address, under which browsers still have the old one.
      if (this.favicon.file() === favicon) this.favicon.file.set(undefined);
      for (const picture of pictures) this.screenshots.remove(picture);
      this.videosToAdd.update((links) => links.filter((link) => !videos.includes(link)));
    };
  }

  private informationToUpdate(): GameInformation {
    const values = this.gameForm.getRawValue();
    const { madeWith, urlIdentifier, teamSize } = values;
    const hasHtmlBuild = Boolean(this.store.selectedGame()!.htmlVersion);
    return {
      title: values.title,
      shortDescription: values.shortDescription,
      description: values.description,
      cover: this.cover.file(),
      favicon: this.favicon.file(),
      engine: madeWith.engine,
      technologies: [...madeWith.technologies],
      requirements: values.requirements,
      genres: [...values.genres],
      videos: [...this.videosToAdd()],
      isPrivate: values.visibility === 1,
      urlIdentifier: urlIdentifier === null ? undefined : toKebabCase(urlIdentifier),
      // An emptied box gives 0, which stands for no answer.
      teamSize: teamSize === null ? undefined : Number(teamSize),
      images: this.screenshots.files,
      commentsActive: values.commentsActive,
      votesActive: values.votesActive,
      htmlDownloadable: hasHtmlBuild ? values.htmlDownloadable : undefined,
      htmlResolution: hasHtmlBuild ? values.htmlResolution : undefined,
      codeAndTutorials: undefined,
    } satisfies EachOf<GameField>;
  }
}
