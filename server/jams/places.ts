interface Named {
  readonly name: string;
  readonly type?: string;
}

/**
 * What people have answered or rated is kept by its place in a list that hosts may change. For each
 * entry of the new list, the place that it had before, or -1 when it is new.
 */
export function placesBefore(before: readonly Named[], after: readonly Named[]): number[] {
  const free = new Set(before.keys());
  const take = (place: number) => (free.delete(place) ? place : -1);
  const isSame =
    ({ name, type }: Named) =>
    (other: Named, place: number) =>
      free.has(place) && other.name === name && other.type === type;
  const places = after.map((entry) => take(before.findIndex(isSame(entry))));
  // What is still where it was has only got other words.
  return places.map((place, index) =>
    place < 0 && before[index]?.type === after[index]!.type ? take(index) : place,
  );
}
