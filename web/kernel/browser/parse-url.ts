/** Null for what is no address. The browsers' own `URL.parse` is too new. */
export const parseUrl = (address: string, base?: string): URL | null =>
  URL.canParse(address, base) ? new URL(address, base) : null;
