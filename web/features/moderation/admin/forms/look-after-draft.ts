import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { type TypedForm, lookAfter } from '@kernel/forms/typed-work';

interface Named {
  /** Names the new record until the server has told that it is there, also after a reload. */
  attempt?: string;
}

/** Looks after a draft that the panel keeps from view to view: only the way out of it is asked about. */
export function lookAfterDraft(
  form: TypedForm,
  place: string,
  draft: Named = {},
): ReturnType<typeof lookAfter> {
  const router = inject(Router);
  const staysInPanel = () =>
    `${router.currentNavigation()?.extractedUrl ?? ''}`.startsWith('/_admin');
  return lookAfter(
    {
      changes: () => {
        const changes = staysInPanel() ? {} : form.changes();
        const { attempt } = draft;
        return attempt && Object.keys(changes).length ? { ...changes, attempt } : changes;
      },
      patchValue: ({ attempt, ...changes }: Named) => {
        if (attempt) draft.attempt = attempt;
        form.patchValue(changes);
      },
    },
    { place },
  );
}
