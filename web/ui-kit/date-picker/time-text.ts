/** What a field for hours or minutes makes of the text that is typed into it. */
export function normaliseTime(text: string, greatest: number): string {
  const number = Number(text);
  if (Number.isNaN(number) || number < 0) return '00';
  if (number > greatest) return `${greatest}`;
  return text.length > 2 ? normaliseTime(text.slice(-2), greatest) : text;
}
