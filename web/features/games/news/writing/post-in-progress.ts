import { RecordDraft } from '@kernel/forms/record-draft';
import { lookAfter } from '@kernel/forms/typed-work';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { COVER_LIMIT, type PostDraft } from './post-draft';

export const EMPTY_POST: PostDraft = { title: '', body: '', url: '' };

/** What a developer writes and has not saved. It outlives its form, for a look at the page. */
export class PostInProgress {
  readonly draft = new RecordDraft(EMPTY_POST);
  readonly cover = new PictureChoice(COVER_LIMIT - 1);
  /** Names a new post until the server has told that it is there, also after a reload. */
  attempt = nameAttempt();
  private readonly care = { place: '' };
  private readonly typed = lookAfter(
    {
      changes: () => {
        const cover = this.cover.file();
        const changes = { ...this.draft.changes(), ...(cover && { cover }) };
        const hasChanges = Object.keys(changes).length > 0;
        return hasChanges ? { ...changes, attempt: this.attempt } : {};
      },
      patchValue: ({
        attempt = this.attempt,
        ...typed
      }: Partial<PostDraft & { attempt: string }>) => {
        this.attempt = attempt;
        this.draft.patchValue(typed);
      },
      record: this.draft,
    },
    this.care,
  );

  /**
   * Brings back what a reload or an expired sign-in has interrupted. `place` tells which post it is:
   * its page has several addresses.
   */
  restore(place: string): boolean {
    this.care.place = place;
    return this.typed.restore();
  }
}
