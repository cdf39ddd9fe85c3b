/** Capital letters that the database doesn't know as such. */
const CAPITALS = 'ÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏÐÑÒÓÔÕÖØÙÚÛÜÝÞ';

/** Only for steps of the schema that were made with it, and so have to keep it. */
export const lowered = (column: string): string =>
  `lower(${[...CAPITALS].reduce(
    (text, letter) => `replace(${text}, '${letter}', '${letter.toLowerCase()}')`,
    column,
  )})`;

/** SQL for whether the column holds a text; its values are made by `wanted`. */
export const holds = (column: string): string => `${column} LIKE ? AND ${column} GLOB ?`;

const withoutAccent = (letter: string) => letter.normalize('NFD').charAt(0).toLowerCase();

/** The characters of Latin alphabets, under what is left of them without accent and case. */
const ALIKE = Map.groupBy(
  Array.from({ length: 0x17f }, (_, code) => String.fromCharCode(code)),
  withoutAccent,
);

/** No name is as long, and the database refuses the patterns of much longer texts. */
const LONGEST = 500;

function patternOf(character: string): string {
  if (!/\p{L}/u.test(character)) return /[*?[]/.test(character) ? `[${character}]` : character;
  const alike = ALIKE.get(withoutAccent(character)) ?? [];
  return `[${[character.toLowerCase(), character.toUpperCase(), ...alike].join('')}]`;
}

/** Stands for any character where there may be an accent. */
const roughPatternOf = (character: string): string =>
  /[ -~]/.test(character) && ALIKE.get(withoutAccent(character))!.length <= 2 ? character : '_';

/**
 * Patterns for what somebody has typed into a search: letters match in any case and with any
 * accent, blanks around it don't count. The rough one rules out most names in a tenth of the time.
 */
export function wanted(text: string): [rough: string, exact: string] {
  const characters = Array.from(text.trim().normalize('NFC').slice(0, LONGEST));
  return [
    `%${characters.map(roughPatternOf).join('')}%`,
    `*${characters.map(patternOf).join('')}*`,
  ];
}
