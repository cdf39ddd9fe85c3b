import { parseUrl } from '@kernel/browser/parse-url';

/** The address of another site as somebody has typed it; nothing if it leads to none. */
export function toSite(typed: string | null | undefined): string | undefined {
  const text = typed?.trim();
  if (!text) return undefined;
  const url = parseUrl(/^[a-z][a-z\d+.-]*:/i.test(text) ? text : `https://${text}`);
  return url && /^https?:$/.test(url.protocol) && url.hostname.includes('.') ? url.href : undefined;
}
