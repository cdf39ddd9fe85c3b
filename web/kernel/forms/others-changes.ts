import { DOCUMENT, Service, inject } from '@angular/core';
import { plainText } from '@kernel/meta/plain-text';
import { Refusals } from '@kernel/requests/refusals';

/** Characters that tell which text is meant. */
const SHOWN = 300;

function textOf(value: unknown): string {
  if (value instanceof Date) return value.toLocaleString();
  const text = typeof value === 'string' ? plainText(value).trim() : '';
  return text.length > SHOWN ? `${text.slice(0, SHOWN)}…` : text;
}

/** A `RecordForm` or a `RecordDraft`. */
interface Follower<Stored> {
  othersChanges(stored: Stored): readonly unknown[];
  follow(stored: Stored): void;
  changes(): object;
  send?(sent: object): void;
}

/** Asks before a save replaces what was stored from elsewhere while the user was typing. */
@Service()
export class OthersChanges {
  private readonly window = inject(DOCUMENT).defaultView;
  private sending?: Pick<Follower<never>, 'send'>;

  constructor() {
    inject(Refusals).heard.subscribe(() => this.sending?.send?.({}));
  }

  /** Lets the form follow the record as it is now, unless the user would rather keep that. */
  mayReplace<Stored>(form: Follower<Stored>, stored: Stored): boolean {
    const others = form.othersChanges(stored);
    if (others.length > 0 && !this.window?.confirm(this.questionAbout(others))) return false;
    form.follow(stored);
    form.send?.(form.changes());
    this.sending = form;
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
