import { patchState, signalStoreFeature, withMethods, withState } from '@ngrx/signals';
import type { GradientStop } from './gradient-stop';

/** The key lets a stop keep its place on the screen while the list around it is sorted. */
export interface KeyedStop extends GradientStop {
  readonly key: number;
}

export function keyed(stops: readonly GradientStop[]): KeyedStop[] {
  return stops.map((stop, key) => ({ ...stop, key }));
}

export function defaultStops(): KeyedStop[] {
  return keyed([
    { color: '#ffffff', percentage: 0 },
    { color: '#000000', percentage: 100 },
  ]);
}

export function sorted<T extends GradientStop>(stops: readonly T[]): T[] {
  return stops.toSorted((one, other) => one.percentage - other.percentage);
}

/** The colour stops of a gradient. `isRemovedWith` says which ones go together. */
export function withGradientStops(
  isRemovedWith: (stop: GradientStop, removed: GradientStop) => boolean,
) {
  return signalStoreFeature(
    withState(() => ({ stops: defaultStops() })),
    withMethods((store) => {
      const setStops = (stops: readonly KeyedStop[]) => patchState(store, { stops: [...stops] });
      const change = ({ key }: KeyedStop, change: Partial<GradientStop>) =>
        setStops(
          sorted(store.stops().map((stop) => (stop.key === key ? { ...stop, ...change } : stop))),
        );

      return {
        addStop(percentage: number): void {
          const key = Math.max(...store.stops().map((stop) => stop.key)) + 1;
          setStops(sorted([{ color: '#fff', percentage, key }, ...store.stops()]));
        },
        changeStopColor(color: string, stop: KeyedStop): void {
          change(stop, { color });
        },
        changeStopPercentage(percentage: number, stop: KeyedStop): void {
          change(stop, { percentage });
        },
        removeStop(removed: KeyedStop): void {
          const rest = store.stops().filter((stop) => !isRemovedWith(stop, removed));
          // A gradient needs two stops: then only the one that was pointed at goes.
          setStops(rest.length > 1 ? rest : store.stops().filter((stop) => stop !== removed));
        },
      };
    }),
  );
}
