/** Capital letters that the database doesn't know as such. */
const CAPITALS = 'ÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏÐÑÒÓÔÕÖØÙÚÛÜÝÞ';

/** Only for steps of the schema that were made with it, and so have to keep it. */
export const lowered = (column: string): string =>
  `lower(${[...CAPITALS].reduce(
    (text, letter) => `replace(${text}, '${letter}', '${letter.toLowerCase()}')`,
    column,
  )})`;

/**
 * SQL for whether the column holds a text; its values are made by `wanted`. Most names have no
 * accents, and are compared in a quarter of the time.
 */
export const holds = (column: string): string =>
  `(${column} LIKE ? ESCAPE '\\'
    OR octet_length(${column}) > length(${column}) AND ${column} GLOB ?)`;

const withoutAccent = (letter: string) => letter.normalize('NFD').charAt(0).toLowerCase();

/** The characters of Latin alphabets, under what is left of them without accent and case. */
const ALIKE = Map.groupBy(
  Array.from({ length: 0x17f }, (_, code) => String.fromCharCode(code)),
  withoutAccent,
);

/** No name is as long, and the database refuses the patterns of much longer texts. */
const LONGEST = 500;

/** For names without accents, in which the database itself overlooks the case. */
function plainPatternOf(character: string): string {
  if (/[%_\\]/.test(character)) return `\\${character}`;
  const plain = withoutAccent(character);
  return /[a-z]/.test(plain) ? plain : character;
}

function patternOf(character: string): string {
  if (!/\p{L}/u.test(character)) return /[*?[]/.test(character) ? `[${character}]` : character;
  const alike = ALIKE.get(withoutAccent(character)) ?? [];
  return `[${[character.toLowerCase(), character.toUpperCase(), ...alike].join('')}]`;
}

/**
 * Patterns for what somebody has typed into a search: letters match in any case and with any
 * accent, blanks around it don't count.
 */
export function wanted(text: string): [plain: string, exact: string] {
  const characters = Array.from(text.trim().normalize('NFC').slice(0, LONGEST));
  return [
    `%${characters.map(plainPatternOf).join('')}%`,
    `*${characters.map(patternOf).join('')}*`,
  ];
}
