import { DOCUMENT, Service, inject } from '@angular/core';
import { type CanDeactivateFn, Router, type Routes } from '@angular/router';

/** What the user is asked before it is lost; nothing while nothing would be. */
type Question = () => string | undefined;

/** What would be lost if the page were left now, wherever on the page it is. */
@Service()
export class UnfinishedWork {
  private readonly window = inject(DOCUMENT).defaultView;
  private readonly router = inject(Router);
  private readonly questions = new Map<symbol, Question>();
  /** A page and the one around it ask about the same way out. */
  private lastAsked = { navigation: 0, mayLeave: true };

  private readonly warn = (event: BeforeUnloadEvent) => {
    if (this.question()) event.preventDefault();
  };

  /** Answers with what tells that the work has ended. */
  begin(question: string | Question): () => void {
    const work = Symbol();
    this.questions.set(work, typeof question === 'string' ? () => question : question);
    // A page that listens to this is kept in no browser's memory, so it does only when it has to.
    this.window?.addEventListener('beforeunload', this.warn);
    return () => {
      this.questions.delete(work);
      if (this.questions.size === 0) this.window?.removeEventListener('beforeunload', this.warn);
    };
  }

  mayLeave(): boolean {
    const { id = 0, trigger } = this.router.currentNavigation() ?? {};
    if (id === 0 || id > this.lastAsked.navigation) {
      const question = this.question();
      const mayLeave = !question || Boolean(this.window?.confirm(question));
      // Who stays is led from the way back to this page again, which may have a new address by now.
      const isReturned = trigger === 'popstate' && !mayLeave;
      this.lastAsked = { navigation: isReturned ? id + 1 : id, mayLeave };
    }
    return this.lastAsked.mayLeave;
  }

  private question(): string | undefined {
    for (const ask of this.questions.values()) {
      const question = ask();
      if (question) return question;
    }
    return undefined;
  }
}

/** For pages on which something may be under way. */
const unfinishedWorkGuard: CanDeactivateFn<unknown> = () => inject(UnfinishedWork).mayLeave();

/**
 * Nobody leaves unsaved work on any of these pages without being asked. The views of one page need
 * it too: the router doesn't ask the page around them when one view takes the place of another.
 */
export const askBeforeLeaving = (pages: Routes): Routes =>
  pages.map((page) =>
    'redirectTo' in page ? page : { ...page, canDeactivate: [unfinishedWorkGuard] },
  );
