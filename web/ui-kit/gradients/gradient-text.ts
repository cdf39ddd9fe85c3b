import type { GradientStop } from './gradient-stop';

const PERCENTAGE = /^[-+]?[\d.]+%$/;

/** The arguments of a gradient function, or of its bare arguments. */
export function splitArguments(text: string, name: string): string[] {
  const trimmed = text.trim();
  const isWhole = trimmed.startsWith(`${name}(`);
  const inner = isWhole ? trimmed.slice(name.length + 1).replace(/\)$/, '') : trimmed;
  return splitOutsideParentheses(inner, /,/);
}

/**
 * Reads the parts that are colour stops. Others, such as a direction, are no part of the list: a
 * browser would refuse the gradient with them.
 */
export function readStops(parts: readonly string[]): GradientStop[] {
  const stops = parts.map((part) => splitOutsideParentheses(part, /\s/)).filter(isStop);
  return stops.flatMap(([first = '', ...positions], index) => {
    if (PERCENTAGE.test(first)) return { color: 'transparent', percentage: parseFloat(first) };

    const spread = Math.round(calculateStopPercentage(index, stops.length));
    const percentages = positions.map(readPosition).filter(Number.isFinite);
    // A colour may hold between two positions.
    return (percentages.length ? percentages : [spread]).map((percentage) => ({
      color: first,
      percentage,
    }));
  });
}

export function isStopPart(part: string): boolean {
  return isStop(splitOutsideParentheses(part, /\s/));
}

export function getStopString(stops: readonly GradientStop[]): string {
  return stops.map(({ color, percentage }) => `${color} ${percentage}%`).join(', ');
}

/** Blank text reads as 0; what is no number gives not-a-number. */
export function readNumber(text: string | number): number {
  const number = Number(text);
  return Number.isFinite(number) ? number : NaN;
}

function isStop([first = '']: readonly string[]): boolean {
  return PERCENTAGE.test(first) || CSS.supports('color', first);
}

/** A length or a calculation has no place on the bar, and gives not-a-number. */
function readPosition(token: string): number {
  return readNumber(token.replace(/%$/, ''));
}

function calculateStopPercentage(index: number, count: number): number {
  if (index <= 0) return 0;
  return index >= count ? 100 : (index / (count - 1)) * 100;
}

function splitOutsideParentheses(text: string, separator: RegExp): string[] {
  const parts = [''];
  let depth = 0;
  for (const character of text) {
    if (character === '(') depth++;
    if (character === ')') depth--;
    if (depth === 0 && separator.test(character)) parts.push('');
    else parts.push(parts.pop() + character);
  }
  return parts.map((part) => part.trim()).filter(Boolean);
}
