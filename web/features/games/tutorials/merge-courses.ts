import { changedFields, othersChanges } from '@kernel/forms/changed-fields';
import { videoOf } from '@kernel/games/video-link';
import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';

export type Course = readonly TutorialEpisode[];

/** Of the same list: as it was before, and what two people have made of it. */
interface Versions<Item> {
  readonly before: readonly Item[];
  readonly mine: readonly Item[];
  readonly theirs: readonly Item[];
}

type Merge<Item> = (before: Item, mine: Item, theirs: Item) => Item;

/** The server keeps another address of a video than the one that was copied. */
const withVideos = (_name: string, value: unknown) => {
  const part = value as Partial<TutorialPart> | null;
  const video = part?.type === 'video' && videoOf(part.content ?? '');
  return video ? { ...part, content: video } : value;
};

/** Whether two episodes, parts or lists of them say the same. */
export const isSame = (one: unknown, other: unknown) =>
  JSON.stringify(one, withVideos) === JSON.stringify(other, withVideos);

/**
 * Where each item stood before: it is the one that has stayed as it was, else the one of that title,
 * else the one in its place. New ones stood nowhere.
 */
function originsOf<Item extends { title: string }>(
  items: readonly Item[],
  before: readonly Item[],
): number[] {
  const origins = items.map(() => -1);
  const find = (fits: (item: Item, index: number, old: Item, origin: number) => boolean) => {
    items.forEach((item, index) => {
      if (origins[index]! >= 0) return;
      origins[index] = before.findIndex(
        (old, origin) => !origins.includes(origin) && fits(item, index, old, origin),
      );
    });
  };
  find((item, _index, old) => isSame(item, old));
  find((item, _index, old) => item.title !== '' && item.title === old.title);
  find((_item, index, _old, origin) => index === origin);
  return origins;
}

function mergeLists<Item extends { title: string }>(
  { before, mine, theirs }: Versions<Item>,
  merge: Merge<Item>,
): Item[] {
  const origins = originsOf(mine, before);
  const theirOrigins = originsOf(theirs, before);
  const merged: { readonly item: Item; readonly place: number }[] = [];
  const isUnchanged = (item: Item, origin: number) => isSame(item, before[origin]);

  mine.forEach((item, index) => {
    const origin = origins[index]!;
    if (origin < 0) {
      // Sent already, when no answer came to an earlier save.
      const place = theirs.findIndex((other, at) => theirOrigins[at]! < 0 && isSame(other, item));
      merged.push({ item, place });
      return;
    }
    const place = theirOrigins.indexOf(origin);
    if (place >= 0) {
      merged.push({ item: merge(before[origin]!, item, theirs[place]!), place });
    } else if (!isUnchanged(item, origin)) merged.push({ item, place });
  });

  theirs.forEach((item, place) => {
    const isDeleted = theirOrigins[place]! >= 0 && isUnchanged(item, theirOrigins[place]!);
    if (isDeleted || merged.some((other) => other.place === place)) return;
    const neighbour = merged.findLastIndex((other) => other.place >= 0 && other.place < place);
    merged.splice(neighbour + 1, 0, { item, place });
  });
  return merged.map(({ item }) => item);
}

/**
 * Puts together what two people have made of a course. `replaced` is what the other one has written
 * where both have changed the same.
 */
export function mergeCourses({ before, mine, theirs }: Versions<TutorialEpisode>): {
  readonly course: TutorialEpisode[];
  readonly replaced: readonly unknown[];
} {
  const replaced: unknown[] = [];
  const mergeFields = <Fields extends object>(before: Fields, mine: Fields, theirs: Fields) => {
    const changes = changedFields(mine, before);
    replaced.push(...othersChanges(changes, before, {}, theirs));
    return { ...theirs, ...changes };
  };
  const mergeParts: Merge<TutorialPart> = mergeFields;
  const mergeEpisodes: Merge<TutorialEpisode> = (before, mine, theirs) => ({
    ...mergeFields({ title: before.title }, { title: mine.title }, { title: theirs.title }),
    parts: mergeLists({ before: before.parts, mine: mine.parts, theirs: theirs.parts }, mergeParts),
  });
  return { course: mergeLists({ before, mine, theirs }, mergeEpisodes), replaced };
}
