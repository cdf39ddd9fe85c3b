import { Location } from '@angular/common';
import { DOCUMENT, DestroyRef, inject } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { storageOf } from '@kernel/browser/local-storage';
import { UnfinishedWork } from '@kernel/routing/unfinished-work';
import { ToastService } from '@kernel/toasts/toast.service';
import { fieldsIn } from './changed-fields';

const LEAVE = $localize`:@@kernel.typed.leave:Leave this page? The changes that you have not saved will be lost.`;

const ISO_DATE = /^\d{4}-\d\d-\d\dT[\d:.]+Z$/;
const PICTURE_IN_TEXT = /<img[^>]+src="data:[^>]*>/g;

const withoutFiles = (_name: string, value: unknown) => (value instanceof Blob ? undefined : value);

/** A changed text has most pictures that it had before: each is written down once. */
function write(kept: Kept): string {
  const pictures: string[] = [];
  const numberOf = (picture: string) => {
    if (!pictures.includes(picture)) pictures.push(picture);
    return pictures.indexOf(picture);
  };
  // The list is written last, when all have come together.
  return JSON.stringify({ ...kept, pictures }, (name, value: unknown) =>
    typeof value === 'string'
      ? value.replace(/(?<=<img[^>]+src=")data:[^"]+/g, (picture) => `kept:${numberOf(picture)}`)
      : withoutFiles(name, value),
  );
}

function read(text: string): Kept {
  const { pictures = [] } = JSON.parse(text) as { pictures?: readonly string[] };
  return JSON.parse(text, (_name, value: unknown) => {
    if (typeof value !== 'string') return value;
    if (ISO_DATE.test(value)) return new Date(value);
    return value.replace(/(?<=<img[^>]+src=")kept:(\d+)/g, (_, number) => pictures[number]!);
  }) as Kept;
}

const withoutPictures = (name: string, value: unknown) =>
  typeof value === 'string' ? value.replace(PICTURE_IN_TEXT, '') : withoutFiles(name, value);

const holdsFile = (value: unknown): boolean =>
  value instanceof Blob ||
  (typeof value === 'object' && value !== null && Object.values(value).some(holdsFile));

export interface TypedForm {
  /** What has been typed and is not saved, with the files that go with it. */
  changes(): object;
  patchValue(changes: object): void;
  /** The `RecordForm` or `RecordDraft` of what is changed, if others can change it, too. */
  readonly record?: ChangedRecord;
}

export interface ChangedRecord {
  changes(): object;
  before(): object;
  settle(before: object): void;
}

interface Kept {
  readonly changes: object;
  readonly before?: object;
  /** There were files or pictures, which have to be chosen again. */
  readonly lacksFiles: boolean;
}

interface Care {
  /** An editor that is not the only one at its address has a name of its own. */
  readonly place?: string;
  /** For work that goes on when its page is left. */
  readonly asksNothing?: boolean;
}

interface TypedWork {
  restore(): boolean;
  /** The editor has another place now: what is kept comes back there. */
  moveTo(place: string): void;
}

const nameOf = (user: number | undefined, place: string) => `typed:${user}:${place}`;

/** Tells whether something is kept for an editor, which then has to be there to bring it back. */
export function typedFinder(): (place: string) => boolean {
  const storage = storageOf(inject(DOCUMENT).defaultView, 'sessionStorage');
  const jwt = inject(JwtService);
  return (place) => Boolean(storage?.getItem(nameOf(jwt.tokenData?.data.id, place)));
}

/**
 * Looks after what is typed on a page. Whoever leaves it is asked first. What an expired sign-in, a
 * reload or the browser takes away comes back when the same user opens the page again in the same
 * tab: `restore` is to be called once the form shows its record. Chosen files can't be kept.
 */
export function lookAfter(form: TypedForm, care: Care = {}): TypedWork {
  const document = inject(DOCUMENT);
  const window = document.defaultView;
  const storage = storageOf(window, 'sessionStorage');
  const jwt = inject(JwtService);
  const toasts = inject(ToastService);
  const location = inject(Location);
  const user = jwt.tokenData?.data.id;
  // A save can give the page another address, at which it is opened again.
  const name = () => nameOf(user, care.place ?? location.path().split(/[?#]/)[0]!);

  const keep = () => {
    const changes = form.changes();
    if (Object.keys(changes).length === 0) return;
    const kept = { changes, before: form.record?.before(), lacksFiles: holdsFile(changes) };
    try {
      storage?.setItem(name(), write(kept));
    } catch {
      // A browser keeps some five million characters, which one photo can fill.
      storage?.setItem(name(), JSON.stringify({ ...kept, lacksFiles: true }, withoutPictures));
    }
  };
  const forget = () => storage?.removeItem(name());
  // The browser may bring the page back as it was, with all that was typed.
  const show = ({ persisted }: PageTransitionEvent) => persisted && forget();
  window?.addEventListener('pagehide', keep);
  window?.addEventListener('pageshow', show);

  /** Phones throw a page away while another app is used, and then it hears nothing of it. */
  let background: string | undefined;
  const comeBack = () => {
    if (background) storage?.removeItem(background);
    background = undefined;
  };
  const look = () => {
    comeBack();
    if (!document.hidden || Object.keys(form.changes()).length === 0) return;
    keep();
    background = name();
  };
  document.addEventListener('visibilitychange', look);

  const end = inject(UnfinishedWork).begin(() => {
    // A session that has ended takes the page with it, whatever the user answers.
    const isSignedIn = jwt.loggedIn && jwt.tokenData?.data.id === user;
    // The launcher shows its login page in place of this one, before the window loads anew.
    if (!isSignedIn) keep();
    const isAsked = !care.asksNothing && isSignedIn;
    return isAsked && Object.keys(form.changes()).length > 0 ? LEAVE : undefined;
  });
  inject(DestroyRef).onDestroy(() => {
    end();
    window?.removeEventListener('pagehide', keep);
    window?.removeEventListener('pageshow', show);
    document.removeEventListener('visibilitychange', look);
    comeBack();
  });

  return {
    restore() {
      // Only another app is in front of the page: it still has all that it kept, or has saved it.
      if (background) {
        look();
        return false;
      }
      const kept = storage?.getItem(name());
      if (!kept) return false;
      forget();
      const { changes, before = {}, lacksFiles } = read(kept);
      form.patchValue(changes);
      // Whoever has changed the same meanwhile is asked about when it is saved.
      form.record?.settle(fieldsIn(before, form.record.changes()));
      toasts.info(
        $localize`:@@kernel.typed.back.title:Welcome back`,
        lacksFiles
          ? $localize`:@@kernel.typed.back.files:What you had typed is here again. Please choose files and pictures once more.`
          : $localize`:@@kernel.typed.back.text:What you had typed is here again.`,
      );
      return true;
    },

    moveTo(place) {
      const kept = storage?.getItem(name());
      if (!kept) return;
      forget();
      storage!.setItem(nameOf(user, place), kept);
    },
  };
}
