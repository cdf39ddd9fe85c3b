import { setTimeout as wait } from 'node:timers/promises';

/** In milliseconds. Even on a busy machine a page answers sooner: one that doesn't has stopped. */
export const ANSWER_LIMIT = 60_000;

export type Key = 'ArrowDown' | 'Enter' | 'Escape';

/** A browser with one page, whichever engine it has and however that is spoken to. */
export interface Browser {
  open(address: string): Promise<void>;
  /** Runs a function in the page, where it knows nothing but its arguments. */
  run<Args extends unknown[], Result>(
    script: (...args: Args) => Result,
    ...args: Args
  ): Promise<Result>;
  click(x: number, y: number): Promise<void>;
  type(text: string): Promise<void>;
  press(key: Key): Promise<void>;
  close(): Promise<void>;
}

/** Where an element stands in the window. */
export interface Place {
  readonly left: number;
  readonly right: number;
  readonly top: number;
  readonly bottom: number;
}

/** Somebody who uses any browser by mouse and keyboard, and waits for what its page shows. */
export class Visitor {
  readonly #browser: Browser;

  constructor(browser: Browser) {
    this.#browser = browser;
  }

  async signIn(server: string, token: string): Promise<void> {
    await this.#browser.open(`${server}/images/logoblue.svg`);
    await this.#browser.run((token) => {
      localStorage.setItem('access_token', token);
      document.cookie = 'cookieconsent_status=dismiss; path=/';
    }, token);
  }

  open(address: string): Promise<void> {
    return this.#browser.open(address);
  }

  /** The place of the first visible element with this text, as soon as it stands still. */
  async find(selector: string, text = ''): Promise<Place> {
    let before: string | undefined;
    const place = await this.#until(`The page never showed ${selector} ${text}`, async () => {
      const found = await this.#browser.run(look, selector, text, false);
      const isStill = JSON.stringify(found) === before;
      before = JSON.stringify(found);
      return isStill && found;
    });
    return place;
  }

  async click(selector: string, text = ''): Promise<void> {
    await this.find(selector, text);
    await this.#browser.run(look, selector, text, true);
    const { left, right, top, bottom } = await this.find(selector, text);
    await this.#browser.click((left + right) / 2, (top + bottom) / 2);
  }

  type(text: string): Promise<void> {
    return this.#browser.type(text);
  }

  press(key: Key): Promise<void> {
    return this.#browser.press(key);
  }

  /** Picks a picture that is too wide for any page. */
  async pickPhoto(picker: string): Promise<void> {
    await this.#browser.run(pick, picker);
  }

  /** Waits until the element is in the upper half of the window. */
  async reads(selector: string): Promise<void> {
    await this.#until(`The window never came to ${selector}`, async () => {
      const place = await this.#browser.run(look, selector, '', false);
      return place && place.top >= 0 && place.top < 300;
    });
  }

  /** Waits until no such element is to be seen. */
  async misses(selector: string): Promise<void> {
    await this.#until(
      `The page still shows ${selector}`,
      async () => !(await this.#browser.run(look, selector, '', false)),
    );
  }

  async #until<Answer>(
    failure: string,
    ask: () => Promise<Answer | false | null>,
  ): Promise<Answer> {
    for (const end = Date.now() + ANSWER_LIMIT; Date.now() < end; await wait(50)) {
      const answer = await ask();
      if (answer) return answer;
    }
    throw new Error(`${failure}\n${await this.#browser.run(describe)}`);
  }
}

/** Runs in the page: what a person in front of it would report. */
function describe(): string {
  const shown = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)]
      .filter((each) => each.checkVisibility({ visibilityProperty: true }))
      .map((each) => each.innerText.replace(/\s+/g, ' ').slice(0, 200));
  const moving = document
    .getAnimations()
    .filter(({ playState }) => playState === 'running')
    .map(({ effect }) => (effect as KeyframeEffect).target?.outerHTML.slice(0, 100));
  return JSON.stringify({
    address: location.href,
    focus: document.activeElement?.outerHTML.slice(0, 100),
    open: shown('dialog[open], [popover]:popover-open'),
    toasts: shown('qg-toaster'),
    moving,
  });
}

/** Runs in the page: no driver opens the browser's own window for files. */
function pick(picker: string): void {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [3000, 2000];
  canvas.getContext('2d')!.fillRect(0, 0, 900, 900);
  const photo = atob(canvas.toDataURL('image/png').split(',')[1]!);
  const bytes = Uint8Array.from(photo, (character) => character.charCodeAt(0));
  const files = new DataTransfer();
  files.items.add(new File([bytes, 'Exif'], 'photo.jpg', { type: 'image/jpeg' }));
  const input = document.querySelector<HTMLInputElement>(picker)!;
  input.files = files.files;
  input.dispatchEvent(new Event('change'));
}

/** Runs in the page. */
function look(selector: string, text: string, isWanted: boolean): Place | null {
  const element = [...document.querySelectorAll<HTMLElement>(selector)].find(
    (each) => each.checkVisibility({ visibilityProperty: true }) && each.textContent.includes(text),
  );
  if (!element) return null;
  // On a busy machine, what grows can stand still for a moment.
  const moves = (box: HTMLElement): boolean =>
    box.getAnimations().some(({ playState }) => playState === 'running') ||
    (box.parentElement !== null && moves(box.parentElement));
  if (moves(element)) return null;
  if (isWanted) element.scrollIntoView({ block: 'center', behavior: 'instant' });
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return { left, right, top, bottom };
}
