import { Injectable, inject, signal } from '@angular/core';
import { InvalidGameCoverError, InvalidParameterError } from '@kernel/errors/domain-errors';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';
import { CHANGES, type DraftField, EMPTY_DRAFT, STORED } from './game-draft';
import type { GameUpdate } from './game-updates';
import { type EditedField, INVALID, INVALID_COVER, UPDATED } from './texts';

/** Forms that have nothing to save before something has been changed in them. */
const SAVED_ONCE_CHANGED: readonly DraftField[] = [
  'shortDescription',
  'description',
  'genre',
  'requirements',
];

/**
 * The forms in which the developers of a game change it where it is shown. Some sections stand on
 * the page twice, so their forms share what is typed.
 */
@Injectable()
export class GameEditor {
  private readonly store = inject(GameDetailsStore);
  private readonly toasts = inject(ToastService);

  /** The forms that are open. */
  readonly editionMode = signal<Readonly<Partial<Record<EditedField, boolean>>>>({});
  /** Where the developer is at work. */
  place?: object;
  /** What stands in them. */
  readonly draft = signal(EMPTY_DRAFT);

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
    this.draft.update((draft) => ({ ...draft, [field]: this.storedIn(field) }));
  }

  save<Field extends DraftField>(field: Field): void {
    const toChange: (typeof CHANGES)[Field] = CHANGES[field];
    this.updateGame(field, toChange(this.draft()[field]));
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

  private storedIn(field: DraftField): unknown {
    return STORED[field](this.store.game()!);
  }

  private hasChanged(field: DraftField): boolean {
    return JSON.stringify(this.draft()[field]) !== JSON.stringify(this.storedIn(field));
  }

  private finish(field: EditedField): void {
    this.toasts.success(...UPDATED);
    this.toggle(field);
  }

  private explain(error: Error, field: EditedField): void {
    const invalid = INVALID[field];
    if (error instanceof InvalidGameCoverError) this.toasts.error(...INVALID_COVER);
    else if (error instanceof InvalidParameterError && invalid) this.toasts.error(...invalid);
    else this.toasts.failure(error);
  }
}
