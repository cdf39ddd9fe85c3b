import { DOCUMENT, DestroyRef, Injectable, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { JamForms } from './jam-forms';

const ISO_DATE = /^\d{4}-\d\d-\d\dT[\d:.]+Z$/;

const revive = (_name: string, value: unknown) =>
  typeof value === 'string' && ISO_DATE.test(value) ? new Date(value) : value;

/**
 * Keeps what a host has typed when an expired sign-in loads the site anew, until the same user is
 * back in the same tab. Chosen files can't be kept.
 */
@Injectable()
export class JamDraft {
  private readonly forms = inject(JamForms);
  private readonly jwt = inject(JwtService);
  private readonly toasts = inject(ToastService);
  private readonly window = inject(DOCUMENT).defaultView;
  private readonly user = this.jwt.tokenData?.data.id;
  private name = '';

  constructor() {
    const keep = () => this.keep();
    this.window?.addEventListener('pagehide', keep);
    inject(DestroyRef).onDestroy(() => this.window?.removeEventListener('pagehide', keep));
  }

  /** Puts back what was kept under that name, and keeps under it from now on. */
  restore(name: string): void {
    this.name = `jam-draft:${this.user}:${name}`;
    const kept = this.window?.sessionStorage.getItem(this.name);
    if (!kept) return;
    this.window?.sessionStorage.removeItem(this.name);
    const { questions, ...values } = JSON.parse(kept, revive);
    for (const [control, value] of Object.entries(values)) {
      this.forms.controls[control]?.setValue(value);
      this.forms.controls[control]?.markAsDirty();
    }
    if (questions) {
      this.forms.customFieldsForm.clear();
      for (const question of questions) this.forms.addCustomField(question);
    }
    this.toasts.info(
      $localize`:@@jam-hosting.draft.title:Welcome back`,
      $localize`:@@jam-hosting.draft.text:What you had typed is here again. Please choose the images once more.`,
    );
  }

  private keep(): void {
    if (!this.name || this.jwt.loggedIn) return;
    const typed = Object.entries(this.forms.controls).filter(([, { dirty }]) => dirty);
    const { customFieldsForm, customFields } = this.forms;
    if (!typed.length && !customFieldsForm.dirty) return;
    const draft = {
      ...Object.fromEntries(typed.map(([name, { value }]) => [name, value])),
      ...(customFieldsForm.dirty && { questions: customFields }),
    };
    try {
      this.window?.sessionStorage.setItem(this.name, JSON.stringify(draft));
    } catch {
      // A text full of pictures is too long for the browser.
    }
  }
}
