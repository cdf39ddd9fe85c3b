export type Button = 'up' | 'down' | 'left' | 'right' | 'confirm' | 'cancel' | 'extra';

/**
 * The virtual pad through which all input reaches the rules: each button is 1 while held, with the
 * values of the frame before beside them.
 */
export interface VPad {
  readonly now: Record<Button, 0 | 1>;
  readonly before: Record<Button, 0 | 1>;
}

const released = (): VPad['now'] => ({
  up: 0,
  down: 0,
  left: 0,
  right: 0,
  confirm: 0,
  cancel: 0,
  extra: 0,
});

export const BUTTONS = Object.keys(released()) as Button[];

export function newPad(): VPad {
  return { now: released(), before: released() };
}

export function isPressed(pad: VPad, button: Button): boolean {
  return pad.now[button] > pad.before[button];
}

export function isReleased(pad: VPad, button: Button): boolean {
  return pad.now[button] < pad.before[button];
}

/** Ends the pad's frame: what is held now becomes what was held before. */
export function rememberButtons(pad: VPad): void {
  for (const button of BUTTONS) pad.before[button] = pad.now[button];
}
