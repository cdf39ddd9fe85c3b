/*
 * Keeps a form in step with the selected game of the store and saves only what differs from it.
 * Each new record passes through an effect into show(), which follows the stored values and, after
 * a reload, puts kept work back on top. Texts and options live in gameForm, while pictures, video
 * links and picked collaborators are held apart from it. A save takes a snapshot of all that is
 * pending except the collaborators, and on success settles just that, so edits made meanwhile stay
 * unsaved.
 */
import { Component, DOCUMENT, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ICONS } from '@kernel/browser/picture-file';
import { AppConstants } from '@kernel/environment/app-constants';
import { InvalidVideoUrlError } from '@kernel/errors/domain-errors';
import {
  addressValidator,
  notBlankValidator,
  screenResolutionValidator,
} from '@kernel/forms/control-validators';
import { fieldsIn } from '@kernel/forms/changed-fields';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordForm } from '@kernel/forms/record-form';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { lookAfter } from '@kernel/forms/typed-work';
import type { EachOf, GameField } from '@kernel/games/game-fields';
import { type MadeWith, NOTHING_NAMED } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { DevelopedGame } from '@kernel/records/game';
import type { UserRef } from '@kernel/records/user';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { OpenTasksComponent } from '@ui-kit/wizard/open-tasks.component';
import { openOnes } from '@ui-kit/wizard/tasks';
import { debounceTime } from 'rxjs';
import { errorOf, sizeValidator, teamSizeValidators } from '../../shared/field-errors';
import { CHOOSE_ADDRESS, CHOOSE_SMALLER_COVER, TASKS } from '../../shared/game-tasks';
import { GenreBoxesComponent } from '../../shared/genre-boxes/genre-boxes.component';
import {
  MadeWithFieldsComponent,
  madeWithValidator,
} from '../../shared/made-with/made-with-fields.component';
import { CoverPickerComponent, MAX_COVER_SIZE } from '../../shared/pictures/cover-picker.component';
import {
  RequirementsFieldsComponent,
  storageValidator,
} from '../../shared/requirements/requirements-fields.component';
import { richTextConfig } from '../../shared/rich-text-config';
import { REMOVE_LARGE_IMAGES } from '../texts';
import { type GameInformation, UploadedGamesStore } from '../uploaded-games.store';
import { CollaboratorsComponent } from './collaborators.component';
import { NewScreenshots } from '../../shared/pictures/new-screenshots';
import { ScreenshotsComponent } from './screenshots.component';
import { VideosComponent } from './videos.component';

/**
 * One byte less than 1024 × 1024, which is 1,048,575 bytes.
 */
const MAX_FAVICON_SIZE = 1024 * 1024 - 1;

const FIELDS_WITH_TASKS = Object.keys(TASKS) as (keyof typeof TASKS)[];

/** What the form shows of the game as it is stored. */
const fieldsOf = (game: DevelopedGame) => ({
  title: game.title,
  shortDescription: game.shortDescription,
  description: game.description,
  genres: game.genres.map(({ id }) => id).sort((a, b) => a - b) as readonly number[],
  madeWith: { engine: game.engine, technologies: game.technologies } as MadeWith,
  visibility: game.isPrivate ? 1 : 0,
  commentsActive: game.commentsActive,
  votesActive: game.votesActive,
  requirements: { ...NO_REQUIREMENTS, ...game.requirements },
  urlIdentifier: game.urlIdentifier ?? '',
  teamSize: String(game.teamSize ?? ''),
  htmlDownloadable: game.htmlDownloadable,
  htmlResolution: game.htmlVersion ? (game.htmlResolution ?? '') : '',
});

/**
 * Derived from fieldsOf, so a field added there is known at once to the kept changes and to the
 * save.
 */
type GameFields = ReturnType<typeof fieldsOf>;

/**
 * Unsaved work on one game, as it is kept over a reload. The values in before are those that the
 * changed fields had in the record, so that fields can be recognised as changed again.
 */
interface KeptChanges {
  readonly gameId: number;
  readonly fields: Partial<GameFields>;
  readonly before: Partial<GameFields>;
  readonly videos: readonly string[];
  /** Absent in what an earlier version has kept. */
  readonly collaborators?: readonly UserRef[];
}

/** Changes the selected game. What takes effect at once has its own buttons; the rest waits for the save. */
@Component({
  selector: 'app-edit-game',
  imports: [
    ClearOfToastsDirective,
    CollaboratorsComponent,
    CoverPickerComponent,
    DropdownComponent,
    GamePicturePipe,
    GenreBoxesComponent,
    MadeWithFieldsComponent,
    OpenTasksComponent,
    PictureErrorComponent,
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
  private readonly others = inject(OthersChanges);
  private readonly toasts = inject(ToastService);
  /**
   * Null where the document has no window. mayChangeGame then answers false as long as there is
   * unsaved work.
   */
  private readonly window = inject(DOCUMENT).defaultView;

  /**
   * The names must match those of fieldsOf, whose result is passed in whole by show(). The values
   * here only stand until the first game arrives.
   */
  protected readonly gameForm = new RecordForm(
    this.forms.group({
      title: ['', [Validators.required, notBlankValidator, Validators.maxLength(60)]],
      shortDescription: ['', [Validators.required, notBlankValidator, Validators.maxLength(320)]],
      description: ['', [Validators.required, sizeValidator(5_000_000)]],
      genres: [[] as readonly number[], Validators.required],
      madeWith: [NOTHING_NAMED, madeWithValidator],
      visibility: 0,
      commentsActive: false,
      votesActive: true,
      requirements: [NO_REQUIREMENTS, storageValidator],
      urlIdentifier: ['', addressValidator],
      teamSize: ['', teamSizeValidators],
      htmlDownloadable: true,
      htmlResolution: ['', screenResolutionValidator],
    }).controls,
  );

  protected readonly cover = new PictureChoice(MAX_COVER_SIZE);
  protected readonly favicon = new PictureChoice(MAX_FAVICON_SIZE, ICONS);
  protected readonly screenshots = new NewScreenshots();
  /** Newest first. */
  protected readonly videosToAdd = signal<readonly string[]>([]);

  protected readonly errorOf = errorOf;
  protected readonly richTextConfig = richTextConfig;
  /**
   * The values are those fieldsOf gives for isPrivate, and informationToUpdate turns 1 back into
   * true.
   */
  protected readonly visibilities = [
    { label: $localize`:@@uploaded-games.edit.public:Public`, value: 0 },
    { label: $localize`:@@uploaded-games.edit.private:Private`, value: 1 },
  ];

  /** Names the save until an answer comes: the same pictures are sent again, other texts perhaps. */
  private attempt = nameAttempt();
  /** What the form is about. */
  private shownGame: number | undefined;
  /** What was typed before a reload, until its game is shown. */
  private kept: KeptChanges | undefined;

  /** Asks before another game takes the place of this one. */
  readonly mayChangeGame = (): boolean =>
    !this.hasWork() ||
    Boolean(
      this.window?.confirm(
        $localize`:@@uploaded-games.edit.leave:Go to another game? The changes that you have not saved to this one will be lost.`,
      ),
    );

  constructor() {
    // Restoring comes before the effect is set up, so the kept changes are at hand when the first
    // game is shown.
    lookAfter({
      changes: () => this.changes(),
      patchValue: (kept) => this.comeBackTo(kept as KeptChanges),
    }).restore();
    effect(() => {
      const game = this.store.selectedGame();
      // Only the selected game should trigger this. Untracked, the signals that show() reads, such
      // as the list of videos, do not make it run again.
      if (game) untracked(() => this.show(game));
    });

    // Waits for 300 ms without typing, so that not every letter costs a request.
    this.gameForm.controls.urlIdentifier.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((word) => this.checkUrlIdentifier(word));
  }

  /**
   * Runs for another game and also for a fresh record of the same one, for example after a save.
   * Only another game clears the pending work; a fresh record must leave it alone.
   */
  private show(game: DevelopedGame): void {
    if (game.id !== this.shownGame) this.startAfresh();
    this.shownGame = game.id;
    this.gameForm.follow(fieldsOf(game));
    // Kept work waits for its own game. If it belongs to game 2 and game 1 is shown first, it
    // stays in kept untouched.
    if (this.kept?.gameId !== game.id) return;
    this.gameForm.patchValue(this.kept.fields);
    // Marks the restored fields as changed against what they were before the reload. If someone
    // else has changed such a field since, the difference is measured from the old value and not
    // from the new one.
    this.gameForm.settle(fieldsIn(this.kept.before, this.gameForm.changes()));
    this.videosToAdd.set(this.kept.videos);
    // Those who were saved without an answer work on the game already.
    const members = new Set(game.collaborators.map(({ id }) => id));
    const picked = (this.kept.collaborators ?? []).filter(({ id }) => !members.has(id));
    for (const user of picked.toReversed()) this.store.addCollaborator(user);
    // Used once only; otherwise the next record of this game would lay the old texts over newer
    // ones.
    this.kept = undefined;
  }

  /** Nothing that waits for a save goes to another game. */
  private startAfresh(): void {
    this.cover.drop();
    this.favicon.drop();
    this.screenshots.drop();
    this.videosToAdd.set([]);
    this.store.dropNewCollaborators();
    // Declares the present values settled, so nothing counts as changed any more. follow() can
    // then replace every field with the next game's values; a title typed for game 1 would
    // otherwise stay in the form for game 2.
    this.gameForm.settle(this.gameForm.getRawValue());
  }

  /**
   * Read by lookAfter whenever it needs to know what is unsaved. An empty object means that there
   * is nothing to keep.
   */
  private changes(): KeptChanges | object {
    if (!this.hasWork()) return {};
    return {
      gameId: this.shownGame,
      fields: this.gameForm.changes(),
      before: this.gameForm.before(),
      videos: this.videosToAdd(),
      collaborators: this.store.newGameCollaborators(),
      pictures: this.pictures(),
    };
  }

  private comeBackTo(kept: KeptChanges): void {
    // Set before the move, because showing the game is what uses it up.
    this.kept = kept;
    // The game may not be in the list, in which case the selection stays as it is and the kept
    // work waits until its game is shown.
    if (this.store.getApprovedGameIndex(kept.gameId) >= 0) {
      this.store.moveToApprovedGame(kept.gameId);
    }
  }

  /**
   * Asks the server whether another game has this address. Empty text and text that breaks the
   * address rules are not worth a request.
   */
  private checkUrlIdentifier(word: string): void {
    const { urlIdentifier } = this.gameForm.controls;
    if (!word || urlIdentifier.hasError('kebabCase')) return;
    void this.store.checkIfUrlIdentifierExists(toKebabCase(word), {
      onSuccess: (isTaken) => {
        // The answer to an older text says nothing about this one.
        if (urlIdentifier.value === word) {
          // Set by hand, since the answer comes outside the validators. The next change of the
          // text runs them again and so takes this error away until a new answer arrives.
          urlIdentifier.setErrors(isTaken ? { urlInvalid: true } : null);
        }
      },
      // A failed check neither sets nor clears an error, and the user is not told.
      onError: () => undefined,
    });
  }

  protected handleFaviconFile(files: FileList | null): void {
    const file = files?.item(0);
    // Nothing chosen, or the choice cancelled: an icon taken earlier stays.
    if (!file) return;
    void this.favicon.take(file);
  }

  /**
   * The newly chosen icon wins over the stored one, and the stored one over the default. Needs a
   * selected game, so the template may call it only when there is one.
   */
  protected faviconAddress(): string {
    const { id, favicon } = this.store.selectedGame()!;
    const stored = favicon ? `${AppConstants.BUCKET}/games/${id}/${favicon}` : 'assets/favicon.ico';
    return this.favicon.preview() ?? stored;
  }

  /**
   * Covers what the save button sends. Picked collaborators are left out, because that button does
   * not send them.
   */
  protected hasChanges(): boolean {
    return (
      this.gameForm.hasChanges || this.pictures().some(Boolean) || this.videosToAdd().length > 0
    );
  }

  /** Picked people have a button of their own, but they go with the page like all the rest. */
  private hasWork(): boolean {
    return this.hasChanges() || this.store.newGameCollaborators().length > 0;
  }

  /**
   * Cover and favicon come first, then the new screenshots. An entry is undefined where no file is
   * chosen, so callers must test the entries and not the length.
   */
  private pictures() {
    return [this.cover, this.favicon, ...this.screenshots.pictures()].map(({ file }) => file());
  }

  /** What keeps the developer from saving. */
  protected openTasks(): string[] {
    const { controls } = this.gameForm;
    // Each entry pairs a condition with the text shown while it holds. A field of the form may
    // bring several such pairs or none, hence flatMap. The taken address stands apart, because
    // checkUrlIdentifier sets that error and no validator does.
    return openOnes([
      [this.cover.isInvalid(), CHOOSE_SMALLER_COVER],
      ...FIELDS_WITH_TASKS.flatMap((name) => TASKS[name](controls[name])),
      [controls.urlIdentifier.hasError('urlInvalid'), CHOOSE_ADDRESS],
      [!this.screenshots.isValid(), REMOVE_LARGE_IMAGES],
      [
        this.favicon.isInvalid(),
        $localize`:@@uploaded-games.edit.todo.favicon:Select a favicon under 1MB`,
      ],
    ]);
  }

  protected updateGame(gameId: number): void {
    // A snapshot of the changed fields. The user can go on typing during the request, so the
    // callbacks must work with this and not with the form as it is later.
    const sent = this.gameForm.changes();
    // What the record holds now for just those fields. If the title goes from 'Game 1' to 'Kite',
    // sent has 'Kite' and before has 'Game 1'.
    const before = fieldsIn(fieldsOf(this.store.selectedGame()!), sent);
    const information = this.informationToUpdate(sent);
    // Must be called before the request, as it notes which pictures and links go along.
    const forgetSent = this.pendingItems();
    // Asked again in each callback, because another game may be on show by the time the answer
    // comes. Its form must not be settled with values of this one.
    const isShown = () => this.shownGame === gameId;
    // Decides about the freshly read record before the update goes out. The form can speak for the
    // user only while it still shows this game.
    const mayReplace = (stored: DevelopedGame) =>
      !isShown() || this.others.mayReplace(this.gameForm, fieldsOf(stored));
    void this.store.updateGame(
      { gameId, informationToUpdate: information, mayReplace },
      {
        onSuccess: () => {
          this.toasts.success(SUCCESS, $localize`:@@uploaded-games.edit.saved:Updated correctly`);
          // Settles what was sent and not what the form holds now. If 'Kite' was saved and 'Kites'
          // typed meanwhile, the title still counts as changed.
          if (isShown()) this.gameForm.settle(sent);
          forgetSent();
          // Renewed only after a success. A retry after an error keeps the old name, which marks
          // its pictures as the same ones.
          this.attempt = nameAttempt();
        },
        onError: (error) => {
          // Who hears no answer sends the same again, though it may be stored by now.
          if (isShown()) this.gameForm.settle(before);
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
    // The files themselves are remembered and later compared by identity, so a cover chosen during
    // the save is not dropped with the one that was sent.
    const [cover, favicon] = [this.cover.file(), this.favicon.file()];
    const [pictures, videos] = [this.screenshots.pictures(), this.videosToAdd()];
    return () => {
      if (this.cover.file() === cover) this.cover.drop();
      // The stored icon keeps its address, under which browsers still have the old one.
      if (this.favicon.file() === favicon) this.favicon.file.set(undefined);
      for (const picture of pictures) this.screenshots.remove(picture);
      // Filters the list as it is by then, so links added during the save stay in it.
      this.videosToAdd.update((links) => links.filter((link) => !videos.includes(link)));
    };
  }

  /** Only what this developer has changed: others may have changed the rest meanwhile. */
  private informationToUpdate(changes: Partial<GameFields>): GameInformation {
    // Fields that were not changed are missing from changes and come out undefined here.
    const { madeWith, genres, visibility, urlIdentifier, teamSize } = changes;
    const videos = this.videosToAdd();
    const images = this.screenshots.files;
    // Undefined means unchanged, and such fields are not sent. That is why false and 0 must come
    // through as values: a change to public has visibility 0 and gives isPrivate false, while an
    // untouched choice gives undefined. The satisfies clause makes the compiler ask for every
    // GameField, so a new one cannot be forgotten here.
    return {
      title: changes.title,
      shortDescription: changes.shortDescription,
      description: changes.description,
      cover: this.cover.file(),
      favicon: this.favicon.file(),
      engine: madeWith?.engine,
      technologies: madeWith && [...madeWith.technologies],
      requirements: changes.requirements,
      genres: genres && [...genres],
      videos: videos.length > 0 ? [...videos] : undefined,
      isPrivate: visibility === undefined ? undefined : visibility === 1,
      urlIdentifier: urlIdentifier === undefined ? undefined : toKebabCase(urlIdentifier),
      // An emptied box gives 0, which stands for no answer.
      teamSize: teamSize === undefined ? undefined : Number(teamSize),
      images,
      attempt: images && this.attempt,
      commentsActive: changes.commentsActive,
      votesActive: changes.votesActive,
      htmlDownloadable: changes.htmlDownloadable,
      htmlResolution: changes.htmlResolution,
      codeAndTutorials: undefined,
    } satisfies EachOf<GameField>;
  }
}
