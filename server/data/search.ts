/** Capital letters that the database doesn't know as such. */
const CAPITALS = 'ÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏÐÑÒÓÔÕÖØÙÚÛÜÝÞ';

/** SQL for the column's text in small letters. */
export const lowered = (column: string): string =>
  `lower(${[...CAPITALS].reduce(
    (text, letter) => `replace(${text}, '${letter}', '${letter.toLowerCase()}')`,
    column,
  )})`;

/** SQL for the place of a text in the column, 0 where it isn't; its value is made by `wanted`. */
export const placeIn = (column: string): string => `instr(${lowered(column)}, ?)`;

/** What somebody has typed into a search: letters match in any case, blanks around it don't count. */
export const wanted = (text: string): string =>
  text.trim().replace(/[A-ZÀ-ÖØ-Þ]/g, (letter) => letter.toLowerCase());
