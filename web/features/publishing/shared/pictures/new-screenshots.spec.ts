/*
 * Takes one list of screenshots through adding, refusal by size and removal, checking validity on
 * the way and the order at the end.
 */
import { NewScreenshots } from './new-screenshots';

/**
 * The boundary itself is allowed: 'a' has exactly this size and passes, 'b' has one byte more.
 */
const LIMIT = 4 * 1024 * 1024;
const picture = (name: string, size: number) => new File([new Uint8Array(size)], name);

it('keeps the order in which pictures were chosen, and refuses large ones until they are removed', () => {
  const screenshots = new NewScreenshots();
  expect(screenshots.files).toBeUndefined();
  screenshots.add([picture('a', LIMIT)]);
  expect(screenshots.isValid()).toBe(true);
  screenshots.add([picture('b', LIMIT + 1), picture('c', 1)]);
  expect(screenshots.isValid()).toBe(false);
  screenshots.remove(screenshots.pictures()[1]!);
  expect(screenshots.isValid()).toBe(true);
  expect(Array.from(screenshots.files!, ({ name }) => name)).toEqual(['a', 'c']);
});
