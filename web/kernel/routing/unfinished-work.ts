import { DOCUMENT, Service, inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';

/** What would end in the middle if the page were left now, wherever on the page it runs. */
@Service()
export class UnfinishedWork {
  private readonly window = inject(DOCUMENT).defaultView;
  /** What the user is asked for each. */
  private readonly questions = new Map<symbol, string>();

  private readonly warn = (event: BeforeUnloadEvent) => event.preventDefault();

  /** Answers with what tells that the work has ended. */
  begin(question: string): () => void {
    const work = Symbol();
    this.questions.set(work, question);
    // A page that listens to this is kept in no browser's memory, so it does only when it has to.
    this.window?.addEventListener('beforeunload', this.warn);
    return () => {
      this.questions.delete(work);
      if (this.questions.size === 0) this.window?.removeEventListener('beforeunload', this.warn);
    };
  }

  mayLeave(): boolean {
    const [question] = this.questions.values();
    return !question || Boolean(this.window?.confirm(question));
  }
}

/** For pages on which something may be under way. */
export const unfinishedWorkGuard: CanDeactivateFn<unknown> = () =>
  inject(UnfinishedWork).mayLeave();
