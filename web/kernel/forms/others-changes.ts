import { DOCUMENT, Service, inject } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { plainText } from '@kernel/meta/plain-text';
import type { RecordForm, ValuesOf } from './record-form';

/** Characters that tell which text is meant. */
const SHOWN = 300;

function textOf(value: unknown): string {
  if (value instanceof Date) return value.toLocaleString();
  const text = typeof value === 'string' ? plainText(value).trim() : '';
  return text.length > SHOWN ? `${text.slice(0, SHOWN)}…` : text;
}

/** Asks before a save replaces what was stored from elsewhere while the user was typing. */
@Service()
export class OthersChanges {
  private readonly window = inject(DOCUMENT).defaultView;

  /** Lets the form follow the record as it is now, unless the user would rather keep that. */
  mayReplace<C extends Record<string, AbstractControl>>(
    form: RecordForm<C>,
    stored: ValuesOf<C>,
  ): boolean {
    const others = form.othersChanges(stored);
    if (others.length > 0 && !this.window?.confirm(this.questionAbout(others))) return false;
    form.follow(stored);
    return true;
  }

  private questionAbout(others: readonly unknown[]): string {
    const texts = others.map(textOf).filter(Boolean);
    return [
      $localize`:@@kernel.others.changed:What you have changed was changed from elsewhere meanwhile.`,
      ...texts.map((text) => `"${text}"`),
      $localize`:@@kernel.others.replace:Replace it with yours?`,
    ].join('\n\n');
  }
}
