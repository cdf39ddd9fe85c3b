/** The styles of one page section: CSS property names and values. */
export type CssDeclarations = Record<string, string>;

/** The styles of a page: for each section the JSON text of its declarations. */
export type AppearanceStyles = Record<string, string>;
