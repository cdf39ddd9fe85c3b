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

/** Buttons that every gamepad has, and those that only a standard one has at these places. */
const GAMEPAD: readonly Button[] = ['confirm', 'cancel', 'extra'];
const GAMEPAD_CROSS: readonly Button[] = ['up', 'down', 'left', 'right'];
const CROSS_AT = 12;
/** How far from its middle a thumb steers, on a stick and on the pad that is drawn. */
const DEAD_ZONE = 0.25;

/** What a player steers with. */
export type Device = 'finger' | 'gamepad' | 'keyboard';

interface Finger {
  /** One that came down on the pad stays with it, however far it slips. */
  readonly isOnPad: boolean;
  held: readonly Button[];
}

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
  /** What steered last. */
  device: Device = matchMedia('(pointer: coarse)').matches ? 'finger' : 'keyboard';

  readonly #screen: Screen;
  readonly #onPress: () => void;
  readonly #onNewDevice: () => void;
  readonly #held = new Set<Button>();
  /** Pressed since the last frame, so that the shortest press counts. */
  readonly #tapped = new Set<Button>();
  readonly #fingers = new Map<number, Finger>();
  /** Gamepads whose stick was seen in its middle; what only calls itself one may never have it there. */
  readonly #sticks = new Set<number>();
  #tap: Tap = null;
  #isPlaying = false;

  constructor(screen: Screen, signal: AbortSignal, onPress: () => void, onNewDevice: () => void) {
    this.#screen = screen;
    this.#onPress = onPress;
    this.#onNewDevice = onNewDevice;
    const options = { signal };
    window.addEventListener(
      'keydown',
      (event) => {
        const button = this.#buttonOf(event);
        if (!button || event.repeat) return;
        this.#pressedOn('keyboard');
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
    // Somebody who turns a phone while playing goes on playing.
    matchMedia('(orientation: landscape)').addEventListener(
      'change',
      () => {
        if (this.#isPlaying) this.#showPicture();
      },
      options,
    );

    const { canvas } = screen;
    canvas.addEventListener(
      'pointerdown',
      (event) => {
        const isMouse = event.pointerType === 'mouse';
        if (!isMouse) event.preventDefault();
        // It meant what was there, before the picture makes room for the controls.
        this.#putDown(event);
        const { scrollY } = window;
        this.#pressedOn(isMouse ? 'keyboard' : 'finger');
        // It holds nothing that has moved away from under it.
        if (window.scrollY !== scrollY) this.#fingers.clear();
      },
      options,
    );
    canvas.addEventListener(
      'pointermove',
      (event) => {
        const finger = this.#fingers.get(event.pointerId);
        if (finger) finger.held = this.#heldAt(screen.toCanvas(event), finger.isOnPad);
      },
      options,
    );
    for (const type of ['pointerup', 'pointercancel'] as const) {
      window.addEventListener(type, (event) => this.#fingers.delete(event.pointerId), options);
    }
    // Some systems open a menu where a finger has rested for a while.
    canvas.addEventListener(
      'contextmenu',
      (event) => {
        if (this.usesTouch) event.preventDefault();
      },
      options,
    );
    // Browsers let a finger begin sounds only where it leaves the screen, and Safari only then.
    canvas.addEventListener('touchend', onPress, options);
  }

  /** Whether the picture leaves room for controls. */
  get usesTouch(): boolean {
    return this.device === 'finger';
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
    for (const { held } of this.#fingers.values()) {
      for (const button of held) now[button] = 1;
    }
    for (const gamepad of navigator.getGamepads?.() ?? []) {
      if (gamepad?.connected) this.#readGamepad(gamepad);
    }
    const tap = this.#tap;
    this.#tap = null;
    return tap;
  }

  isHeld(button: Button): boolean {
    return this.pad.now[button] === 1;
  }

  #pressedOn(device: Device): void {
    this.#onPress();
    this.#isPlaying = true;
    if (device !== this.device) {
      this.device = device;
      this.#onNewDevice();
    }
    this.#showPicture();
  }

  /** Nothing that steers the game scrolls, so nobody else brings the picture into a low window. */
  #showPicture(): void {
    // Held sideways, a phone shows the picture or the rest of the page.
    const isSideways = this.usesTouch && innerWidth > innerHeight;
    this.#screen.canvas.scrollIntoView({ block: isSideways ? 'start' : 'nearest' });
  }

  #buttonOf(event: KeyboardEvent): Button | undefined {
    if (event.ctrlKey || event.metaKey || event.altKey || isElsewhere(event.target))
      return undefined;
    return KEYS[event.key] ?? KEYS[event.key.toLowerCase()];
  }

  #readGamepad({ index, mapping, buttons, axes: [x = 0, y = 0] }: Gamepad): void {
    const isHeld = (place: number): boolean => buttons[place]?.pressed === true;
    const held = GAMEPAD.filter((_, place) => isHeld(place));
    if (mapping === 'standard') {
      held.push(...GAMEPAD_CROSS.filter((_, place) => isHeld(CROSS_AT + place)));
    }
    const pushed = directions(x, y);
    if (pushed.length === 0) this.#sticks.add(index);
    else if (this.#sticks.has(index)) held.push(...pushed);

    const { now, before } = this.pad;
    if (held.some((button) => !now[button] && !before[button])) this.#pressedOn('gamepad');
    for (const button of held) now[button] = 1;
  }

  /** A finger on the controls holds their buttons; one on the picture is a tap. */
  #putDown(event: PointerEvent): void {
    const { dpad, left, top, scale } = this.#screen;
    const at = this.#screen.toCanvas(event);
    const isOnPad = this.usesTouch && isNear(at, dpad, 1.3);
    const held = this.#heldAt(at, isOnPad);
    const x = (at.x - left) / scale;
    const y = (at.y - top) / scale;
    const isInView = x >= 0 && x < VIEW_WIDTH && y >= 0 && y < VIEW_HEIGHT;
    if (isInView && !isOnPad && held.length === 0) {
      this.#tap = { x, y };
      return;
    }
    this.#fingers.set(event.pointerId, { isOnPad, held });
    for (const button of held) this.#tapped.add(button);
  }

  #heldAt(at: { x: number; y: number }, isOnPad: boolean): readonly Button[] {
    const { dpad, buttonA, buttonB } = this.#screen;
    const reach = dpad.size / 2;
    if (isOnPad) return directions((at.x - dpad.x) / reach, (at.y - dpad.y) / reach);
    if (!this.usesTouch) return [];
    if (isNear(at, buttonA, 1.25)) return ['confirm'];
    return isNear(at, buttonB, 1.25) ? ['cancel'] : [];
  }
}

/** One direction, or two for a thumb in a corner; 1 is the edge of a pad or the end of a stick. */
function directions(x: number, y: number): Button[] {
  const far = Math.max(Math.abs(x), Math.abs(y));
  const held: Button[] = [];
  if (far < DEAD_ZONE) return held;
  if (Math.abs(x) > far * 0.42) held.push(x < 0 ? 'left' : 'right');
  if (Math.abs(y) > far * 0.42) held.push(y < 0 ? 'up' : 'down');
  return held;
}
