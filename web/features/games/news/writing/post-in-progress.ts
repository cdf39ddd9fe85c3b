import { RecordDraft } from '@kernel/forms/record-draft';
import { lookAfter } from '@kernel/forms/typed-work';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { COVER_LIMIT, type PostDraft } from './post-draft';

export const EMPTY_POST: PostDraft = { title: '', body: '', url: '' };

/** What a developer writes and has not saved. It outlives its form, for a look at the page. */
export class PostInProgress {
  readonly draft = new RecordDraft(EMPTY_POST);
  readonly cover = new PictureChoice(COVER_LIMIT - 1);
  private readonly typed = lookAfter({
    changes: () => {
      const cover = this.cover.file();
      return { ...this.draft.changes(), ...(cover && { cover }) };
    },
    patchValue: (typed) => this.draft.patchValue(typed),
  });

  /** Brings back what a reload or an expired sign-in has interrupted. */
  restore(): boolean {
    return this.typed.restore();
  }
}
