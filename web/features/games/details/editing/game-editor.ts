import { Injectable, inject, signal } from '@angular/core';
import { InvalidGameCoverError, InvalidParameterError } from '@kernel/errors/domain-errors';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordDraft } from '@kernel/forms/record-draft';
import { lookAfter } from '@kernel/forms/typed-work';
import { isRefusal } from '@kernel/routing/is-refusal';
import { causeOf } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';
import {
  CHANGES,
  type DraftField,
  EMPTY_DRAFT,
  type GameDraft,
  STORED,
  partsOf,
  wholeOf,
} from './game-draft';
import type { GameUpdate } from './game-updates';
import { type EditedField, INVALID, INVALID_COVER, UPDATED } from './texts';

/** Forms that have nothing to save before something has been changed in them. */
const SAVED_ONCE_CHANGED: readonly DraftField[] = [
  'shortDescription',
  'description',
  'genre',
  'requirements',
];

/** Links name a game by its number or by its word. Those that await approval have numbers of their own. */
const placeOf = (id: number | string, isPendingGame = false) =>
  `fields of ${isPendingGame ? 'pending ' : ''}game ${id}`;

/**
 * The forms in which the developers of a game change it where it is shown. Some sections stand on
 * the page twice, so their forms share what is typed.
 */
@Injectable()
export class GameEditor {
  private readonly store = inject(GameDetailsStore);
  private readonly others = inject(OthersChanges);
  private readonly toasts = inject(ToastService);

  /** The forms that are open. */
  readonly editionMode = signal<Readonly<Partial<Record<EditedField, boolean>>>>({});
  /** Where the developer is at work. */
  place?: object;
  private readonly fields = new RecordDraft(EMPTY_DRAFT);
  /** What stands in the forms. */
  readonly draft = this.fields.value;

  /** By its place, what was typed is found again. */
  private readonly care = { place: '' };
  private readonly typed = this.store.isLoggedIn()
    ? lookAfter(
        {
          changes: () => this.changes(),
          patchValue: (changes) => this.reopen(changes),
          record: this.fields,
        },
        this.care,
      )
    : undefined;

  /** Once it is known that the visitor may edit the game: opens the forms that a reload has closed. */
  restore(): void {
    if (!this.store.permissions.canEdit()) return;
    this.care.place = placeOf(this.store.game()!.id, this.store.isPendingGame());
    this.typed?.restore();
  }

  /** The game has been approved: what was typed while it waited comes back on its new page. */
  moveTo(gameId: number, pendingGameId: string): void {
    this.care.place = placeOf(pendingGameId, true);
    this.typed?.moveTo(placeOf(gameId));
  }

  canEdit(field: EditedField): boolean {
    const isLocked = field === 'visibility' && Boolean(this.store.game()?.banInfo);
    return this.store.permissions.canEdit() && !isLocked;
  }

  canSave(field: DraftField): boolean {
    const hasSomething = this.hasChanged(field) || !SAVED_ONCE_CHANGED.includes(field);
    return hasSomething && !this.store.loading.update();
  }

  /** Opens the form with what the game has now, or closes it. */
  toggle(field: EditedField): void {
    this.editionMode.update((open) => ({ ...open, [field]: !open[field] }));
    if (field === 'cover' || field === 'favicon') return;
    // Chosen genres stay chosen until they are saved.
    if (field === 'genre' && this.draft().genre.length && this.hasChanged(field)) return;
    this.assign(field, STORED[field](this.store.game()!));
  }

  save<Field extends DraftField>(field: Field): void {
    const toChange: (typeof CHANGES)[Field] = CHANGES[field];
    let sent = this.draft()[field];
    void this.store.updateStoredGame(
      (game) => {
        if (!this.follow(field, STORED[field](game))) return undefined;
        sent = this.draft()[field];
        this.fields.send({ ...this.fields.unheard(), [field]: sent });
        return toChange(sent);
      },
      {
        onSuccess: () => {
          this.fields.settle({ [field]: sent });
          if (!this.hasChanged(field)) return this.finish(field);
          // What was typed during the save is another change.
          this.toasts.success(...UPDATED);
        },
        onError: (error) => this.explain(error, field),
      },
    );
  }

  updateGame(field: EditedField, change: GameUpdate): void {
    void this.store.updateGame(change, {
      onSuccess: () => this.finish(field),
      onError: (error) => this.explain(error, field),
    });
  }

  updateCover(cover: File): void {
    void this.store.updateCover(cover, {
      onSuccess: () => this.finish('cover'),
      onError: (error) => this.explain(error, 'cover'),
    });
  }

  /** Lets a form follow the game as it is now, unless the developer would rather keep that. */
  private follow(field: DraftField, stored: GameDraft[DraftField]): boolean {
    const before = this.fields.stored()[field];
    const parts = new RecordDraft(partsOf(before), partsOf(this.draft()[field]));
    const unheard = this.fields.unheard()[field];
    if (unheard !== undefined) parts.send(partsOf(unheard));
    if (!this.others.mayReplace(parts, partsOf(stored))) return false;
    this.assign(field, stored, wholeOf(parts.value()));
    return true;
  }

  private assign(field: DraftField, stored: unknown, value = stored): void {
    this.fields.settle({ [field]: stored });
    this.fields.patchValue({ [field]: value });
  }

  private hasChanged(field: DraftField): boolean {
    return field in this.fields.changes();
  }

  /** What stands in the open forms and is not saved. */
  private changes(): object {
    const open = this.editionMode();
    const changes = Object.entries(this.fields.changes());
    return Object.fromEntries(changes.filter(([field]) => open[field as DraftField]));
  }

  private reopen(changes: Partial<GameDraft>): void {
    for (const field of Object.keys(changes)) this.toggle(field as DraftField);
    this.fields.patchValue(changes);
  }

  private finish(field: EditedField): void {
    this.toasts.success(...UPDATED);
    this.toggle(field);
  }

  private explain(error: Error, field: EditedField): void {
    if (isRefusal(causeOf(error))) this.fields.send({});
    const invalid = INVALID[field];
    if (error instanceof InvalidGameCoverError) this.toasts.error(...INVALID_COVER);
    else if (error instanceof InvalidParameterError && invalid) this.toasts.error(...invalid);
    else this.toasts.failure(error);
  }
}
