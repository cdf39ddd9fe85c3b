/*
 * Holds an angle and a list of stops, and derives the CSS text from them. Text that is read in
 * comes out normalised: the direction in degrees, and a percentage for each stop.
 */
import { computed } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { getStopString, isStopPart, readStops, splitArguments } from './gradient-text';
import { defaultStops, keyed, withGradientStops } from './with-gradient-stops';

const DEFAULT_ANGLE = 90;

const DEGREES_OF_UNIT: Readonly<Record<string, number>> = {
  deg: 1,
  grad: 0.9,
  rad: 180 / Math.PI,
  turn: 360,
};

/**
 * The words of a corner stand in alphabetical order, as `readDirection` sorts them before it looks
 * here.
 */
const DEGREES_OF_SIDE: Readonly<Record<string, number>> = {
  top: 0,
  'right top': 45,
  right: 90,
  'bottom right': 135,
  bottom: 180,
  'bottom left': 225,
  left: 270,
  'left top': 315,
};

/** One linear gradient, as its editor sees it. */
export const GradientGeneratorStore = signalStore(
  withState({ angle: DEFAULT_ANGLE }),
  withGradientStops(
    (stop, removed) => stop.percentage === removed.percentage && stop.color === removed.color,
  ),
  withComputed(({ angle, stops }) => ({
    gradient: computed(() => `linear-gradient(${angle()}deg, ${getStopString(stops())})`),
    /** Paints the bar of the stops, which always runs from left to right. */
    noAngleGradient: computed(() => `linear-gradient(90deg, ${getStopString(stops())})`),
  })),
  withMethods((store) => ({
    changeAngle(angle: number): void {
      patchState(store, { angle });
    },
    setStringGradientToState(text: string): void {
      const parts = splitArguments(text, 'linear-gradient');
      const stops = readStops(parts);
      const [first = ''] = parts;
      // A first part that is a colour stop means that no direction was given. Fewer than two
      // readable stops are replaced by the default ones, so the state can always be drawn.
      patchState(store, {
        angle: isStopPart(first) ? DEFAULT_ANGLE : readDirection(first),
        stops: stops.length > 1 ? keyed(stops) : defaultStops(),
      });
    },
  })),
);

function readDirection(text: string): number {
  const [, number, unit = ''] = /^([-+]?[\d.]+)(deg|grad|rad|turn)$/.exec(text) ?? [];
  // Rounded to two decimals, and the plus turns the text back into a number: 0.25turn gives 90,
  // not 90.00.
  if (number) return +(Number(number) * DEGREES_OF_UNIT[unit]!).toFixed(2);

  // "to top left" becomes "left top", which is 315; "to left top" gives the same.
  const side = text
    .replace(/^to\s+/, '')
    .split(/\s+/)
    .sort()
    .join(' ');
  return DEGREES_OF_SIDE[side] ?? DEFAULT_ANGLE;
}
