/*
 * Checks archive names for the html platform against fixed times, since the stamp is the time's
 * millisecond alone.
 */
import { archiveNames } from './archive-names';

// In the last title, dropping the accented letter joins the dots around it, and all four then go
// as leading dots.
it.each([
  ['My Game: Part 2/3', 7, 'My-Game--Part-2-3-7-html.zip'],
  ['Café Ñu', 45, 'Caf-u-45-html.zip'],
  ['雨', 0, '-0-html.zip'],
  ['...é.hack', 3, 'hack-3-html.zip'],
])('names the archive of "%s" at millisecond %i', (title, millisecond, name) => {
  expect(archiveNames(title, new Date(2026, 0, 1, 0, 0, 0, millisecond))('html')).toBe(name);
});
