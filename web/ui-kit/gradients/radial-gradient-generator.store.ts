/*
 * Holds the shape, middle and stops of one radial gradient and derives its CSS text from them.
 * Edits patch the state, and the computed texts follow; setStringGradientToState() goes the other
 * way and replaces the whole state from a text. The stops and their methods come from
 * withGradientStops, where removing a stop also removes those at the same percentage.
 */
import { computed } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import type { PercentPosition } from '@ui-kit/pointer/position-clicked.directive';
import { getStopString, isStopPart, readStops, splitArguments } from './gradient-text';
import { defaultStops, keyed, sorted, withGradientStops } from './with-gradient-stops';

export type GradientShape = 'circle' | 'ellipse';

const CENTER: PercentPosition = { x: 50, y: 50 };

/**
 * CSS takes a pair of keywords in either order, so both orders are listed. A single keyword leaves
 * the other axis at 50.
 */
const RAW_POSITIONS: Readonly<Record<string, PercentPosition>> = {
  left: { x: 0, y: 50 },
  right: { x: 100, y: 50 },
  top: { x: 50, y: 0 },
  bottom: { x: 50, y: 100 },
  'top left': { x: 0, y: 0 },
  'left top': { x: 0, y: 0 },
  'top right': { x: 100, y: 0 },
  'right top': { x: 100, y: 0 },
  'bottom left': { x: 0, y: 100 },
  'left bottom': { x: 0, y: 100 },
  'bottom right': { x: 100, y: 100 },
  'right bottom': { x: 100, y: 100 },
};

/**
 * The two positions describe one point in two forms, so they are patched together.
 */
interface RadialGradientState {
  type: GradientShape;
  /** As it stands in the gradient. */
  position: string;
  /** Where the marker stands in the position box. */
  rawPosition: PercentPosition;
}

const initialState: RadialGradientState = {
  type: 'circle',
  position: 'center',
  rawPosition: CENTER,
};

/** One radial gradient, as its editor sees it. */
export const RadialGradientGeneratorStore = signalStore(
  withState(initialState),
  withGradientStops((stop, removed) => stop.percentage === removed.percentage),
  withComputed(({ type, position, stops }) => ({
    gradient: computed(
      () => `radial-gradient(${type()} at ${position()}, ${getStopString(stops())})`,
    ),
    /** Paints the bar of the stops. */
    noAngleGradient: computed(
      () => `radial-gradient(${type()} at center, ${getStopString(stops())})`,
    ),
  })),
  withMethods((store) => ({
    // 30 and 40 give the text "30% 40%" and put the marker at the same point.
    changePosition(x: number, y: number): void {
      patchState(store, { position: `${x}% ${y}%`, rawPosition: { x, y } });
    },
    changeType(type: GradientShape): void {
      patchState(store, { type });
    },
    // "radial-gradient(ellipse at top left, ...)" gives type ellipse, position "top left" and a
    // marker at 0, 0. A first part that is already a stop counts as no shape, which leaves circle
    // and center. Fewer than two readable stops bring back the default pair.
    setStringGradientToState(text: string): void {
      const parts = splitArguments(text, 'radial-gradient');
      const stops = readStops(parts);
      const [first = ''] = parts;
      const shape = isStopPart(first) ? '' : first;
      const position = /(?:^|\s)at\s+(.+)$/.exec(shape)?.[1] ?? 'center';
      patchState(store, {
        type: shape.includes('ellipse') ? 'ellipse' : 'circle',
        position,
        rawPosition: RAW_POSITIONS[position] ?? CENTER,
        stops: stops.length > 1 ? sorted(keyed(stops)) : defaultStops(),
      });
    },
  })),
);
