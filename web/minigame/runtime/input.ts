import type { Tap } from '../rules/list-menu.ts';
import { BUTTONS, newPad, type Button, type VPad } from '../rules/pad.ts';
import { VIEW_HEIGHT, VIEW_WIDTH, type Place, type Screen } from './screen.ts';

const KEYS: Readonly<Record<string, Button>> = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ArrowLeft: 'left',
  ArrowRight: 'right',
  w: 'up',
  s: 'down',
  a: 'left',
  d: 'right',
  z: 'confirm',
  Enter: 'confirm',
  ' ': 'confirm',
  x: 'cancel',
  Shift: 'cancel',
  Escape: 'cancel',
  c: 'extra',
};

/** Buttons of a standard gamepad. */
const GAMEPAD: readonly (readonly [number, Button])[] = [
  [12, 'up'],
  [13, 'down'],
  [14, 'left'],
  [15, 'right'],
  [0, 'confirm'],
  [1, 'cancel'],
  [2, 'extra'],
];
const DEAD_ZONE = 0.25;

/** Keys pressed in a field, on a link or on a button of the page are not meant for the game. */
function isElsewhere(target: EventTarget | null): boolean {
  const others = 'a, button, input, textarea, select, [contenteditable]';
  return target instanceof HTMLElement && target.closest(others) !== null;
}

function isNear({ x, y }: { x: number; y: number }, place: Place, reach: number): boolean {
  return Math.hypot(x - place.x, y - place.y) < (place.size / 2) * reach;
}

/** Turns keyboard, gamepad, mouse and touch into the virtual pad. */
export class Input {
  readonly pad: VPad = newPad();
  /** Whether the last thing that steered was a finger. */
  usesTouch = matchMedia('(pointer: coarse)').matches;

  readonly #screen: Screen;
  readonly #onInput: () => void;
  readonly #held = new Set<Button>();
  /** Pressed since the last frame, so that the shortest press counts. */
  readonly #tapped = new Set<Button>();
  readonly #fingers = new Map<number, readonly Button[]>();
  #tap: Tap = null;

  constructor(screen: Screen, signal: AbortSignal, onInput: () => void, onTouch: () => void) {
    this.#screen = screen;
    this.#onInput = onInput;
    const options = { signal };
    window.addEventListener(
      'keydown',
      (event) => {
        const button = this.#buttonOf(event);
        if (!button || event.repeat) return;
        onInput();
        // The arrow keys don't scroll here, so nobody else brings the picture into a low window.
        screen.canvas.scrollIntoView({ block: 'nearest' });
        this.#held.add(button);
        this.#tapped.add(button);
      },
      options,
    );
    window.addEventListener(
      'keyup',
      (event) => {
        const button = KEYS[event.key] ?? KEYS[event.key.toLowerCase()];
        if (button) this.#held.delete(button);
      },
      options,
    );
    window.addEventListener('blur', () => this.release(), options);

    const { canvas } = screen;
    canvas.addEventListener(
      'pointerdown',
      (event) => {
        onInput();
        const isTouch = event.pointerType === 'touch';
        if (isTouch !== this.usesTouch) {
          this.usesTouch = isTouch;
          onTouch();
        }
        if (isTouch) event.preventDefault();
        this.#touch(event, true);
        // Held sideways, a phone shows the picture or the rest of the page, and nothing scrolls here.
        if (isTouch && innerWidth > innerHeight) canvas.scrollIntoView();
      },
      options,
    );
    canvas.addEventListener(
      'pointermove',
      (event) => {
        if (this.#fingers.has(event.pointerId)) this.#touch(event, false);
      },
      options,
    );
    for (const type of ['pointerup', 'pointercancel'] as const) {
      window.addEventListener(type, (event) => this.#fingers.delete(event.pointerId), options);
    }
    // Browsers let a finger begin sounds only where it leaves the screen, and Safari only then.
    canvas.addEventListener('touchend', onInput, options);
  }

  release(): void {
    this.#held.clear();
    this.#tapped.clear();
    this.#fingers.clear();
  }

  /** Puts what is held now on the pad, for one frame. */
  read(): Tap {
    const { now } = this.pad;
    for (const button of BUTTONS) {
      now[button] = this.#held.has(button) || this.#tapped.has(button) ? 1 : 0;
    }
    this.#tapped.clear();
    for (const buttons of this.#fingers.values()) {
      for (const button of buttons) now[button] = 1;
    }
    this.#readGamepads();
    const tap = this.#tap;
    this.#tap = null;
    return tap;
  }

  isHeld(button: Button): boolean {
    return this.pad.now[button] === 1;
  }

  #buttonOf(event: KeyboardEvent): Button | undefined {
    if (event.ctrlKey || event.metaKey || event.altKey || isElsewhere(event.target))
      return undefined;
    return KEYS[event.key] ?? KEYS[event.key.toLowerCase()];
  }

  #readGamepads(): void {
    const { now } = this.pad;
    for (const gamepad of navigator.getGamepads?.() ?? []) {
      if (!gamepad) continue;
      const pressed = GAMEPAD.filter(([index]) => gamepad.buttons[index]?.pressed);
      for (const [, button] of pressed) now[button] = 1;
      if (pressed.length) this.#onInput();
      const [x = 0, y = 0] = gamepad.axes;
      if (x < -DEAD_ZONE) now.left = 1;
      if (x > DEAD_ZONE) now.right = 1;
      if (y < -DEAD_ZONE) now.up = 1;
      if (y > DEAD_ZONE) now.down = 1;
    }
  }

  /** A finger on the controls holds their buttons; one on the picture is a tap. */
  #touch(event: PointerEvent, isNew: boolean): void {
    const { dpad, buttonA, buttonB, left, top, scale } = this.#screen;
    const at = this.#screen.toCanvas(event);
    const held: Button[] = [];
    if (this.usesTouch) {
      if (isNear(at, dpad, 1.3)) held.push(...directions(at.x - dpad.x, at.y - dpad.y));
      else if (isNear(at, buttonA, 1.25)) held.push('confirm');
      else if (isNear(at, buttonB, 1.25)) held.push('cancel');
    }
    this.#fingers.set(event.pointerId, held);
    if (isNew) for (const button of held) this.#tapped.add(button);
    const x = (at.x - left) / scale;
    const y = (at.y - top) / scale;
    const isInView = x >= 0 && x < VIEW_WIDTH && y >= 0 && y < VIEW_HEIGHT;
    if (isNew && isInView && held.length === 0) this.#tap = { x, y };
  }
}

/** One direction, or two for a thumb in a corner of the pad. */
function directions(x: number, y: number): Button[] {
  const far = Math.max(Math.abs(x), Math.abs(y));
  const held: Button[] = [];
  if (far === 0) return held;
  if (Math.abs(x) > far * 0.42) held.push(x < 0 ? 'left' : 'right');
  if (Math.abs(y) > far * 0.42) held.push(y < 0 ? 'up' : 'down');
  return held;
}
