import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { type TypedForm, lookAfter } from '@kernel/forms/typed-work';

/** Looks after a draft that the panel keeps from view to view: only the way out of it is asked about. */
export function lookAfterDraft(form: TypedForm, place: string): ReturnType<typeof lookAfter> {
  const router = inject(Router);
  const staysInPanel = () =>
    `${router.currentNavigation()?.extractedUrl ?? ''}`.startsWith('/_admin');
  return lookAfter(
    {
      changes: () => (staysInPanel() ? {} : form.changes()),
      patchValue: (changes) => form.patchValue(changes),
    },
    { place },
  );
}
