const ENTITIES: Readonly<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
};

/** What a reader sees of a piece of HTML: its text, without any markup. */
export function plainText(html: string): string {
  return (
    html
      // An unfinished tag is looked at once, and stays.
      .replace(/<[^>]*(?:>|$)/g, (tag) => (tag.endsWith('>') ? '' : tag))
      .replace(/&(?:#(\d+)|#x([\da-f]+)|(\w+));/gi, (entity, decimal, hex, name) => {
        if (name) return ENTITIES[name.toLowerCase()] ?? entity;
        const code = decimal ? Number(decimal) : parseInt(hex, 16);
        return code <= 0x10ffff ? String.fromCodePoint(code) : entity;
      })
  );
}

/** The text in one line: paragraphs follow each other without a space in HTML. */
export const plainLine = (html: string): string =>
  plainText(html.replaceAll('><', '> <')).replace(/\s+/g, ' ').trim();
