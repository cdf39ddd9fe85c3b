/** A value of a row: fixed, or a variable's at the moment when the row runs. */
export type Operand = number | string | { readonly variable: string };

export interface Row {
  readonly delay: Operand;
  readonly command: string;
  readonly operands: readonly Operand[];
}

export interface Script {
  /** File name, as in "boss_intro.csv". */
  readonly name: string;
  readonly rows: readonly Row[];
  /** Index of the row of each label. */
  readonly labels: ReadonlyMap<string, number>;
}

const MOST_OPERANDS = 8;
const NUMBER = /^-?(\d+\.?\d*|\.\d+)$/;

function parseOperand(field: string): Operand {
  if (field.startsWith('$')) return { variable: field.slice(1) };
  return NUMBER.test(field) ? Number(field) : field;
}

function parseRow(line: string): Row {
  const [delay = '', command = '', ...operands] = line.split(',');
  while (operands.at(-1) === '') operands.pop();
  return {
    delay: parseOperand(delay),
    command,
    operands: operands.slice(0, MOST_OPERANDS).map(parseOperand),
  };
}

/** Reads an attack script: one row a line, fields separated by commas, no quoting. */
export function parseScript(name: string, text: string): Script {
  // Editors may put a byte-order mark at the start and a carriage return at each line's end.
  const lines = text.replace(/^\uFEFF/, '').split(/\r?\n/);
  while (lines.at(-1)?.trim() === '') lines.pop();
  const rows = lines.map(parseRow);
  const labels = new Map<string, number>();
  rows.forEach(({ command }, index) => {
    if (command.startsWith(':') && !labels.has(command.slice(1))) {
      labels.set(command.slice(1), index);
    }
  });
  return { name, rows, labels };
}
