import type { HtmlReader } from '@kernel/browser/html-reader';
import { isFrameAllowed } from '@ui-kit/trusted-iframe/frame-placeholders';

/** A frame whose markup a host has typed into the editor, which keeps it as text. */
const TYPED_FRAME = /&lt;iframe\s+([^&]*)&gt;&lt;\/iframe&gt;/gi;

/**
 * The form in which a jam's description is shown. Frames of trusted sites become placeholders,
 * which outlast the sanitiser and turn into frames again once the description is on the page.
 */
export function processDescription(description: string, reader: HtmlReader): string {
  const html = description.replace(TYPED_FRAME, (typed, attributes: string) => {
    const valueOf = (name: string) => new RegExp(`\\b${name}="([^"]*)"`, 'i').exec(attributes)?.[1];
    const address = valueOf('src');
    return isFrameAllowed(address)
      ? `<iframe src="${address}" width="${valueOf('width') ?? '100%'}" height="${valueOf('height') ?? 'auto'}"></iframe>`
      : typed;
  });
  const body = reader.read(html);
  for (const frame of Array.from(body.querySelectorAll('iframe'))) {
    const [address, width, height] = ['src', 'width', 'height'].map(
      (name) => frame.getAttribute(name) ?? '',
    );
    // The page's sanitiser removes the others.
    if (!isFrameAllowed(address)) continue;
    const placeholder = body.ownerDocument.createElement('div');
    placeholder.className = 'replace-iframe';
    placeholder.textContent = JSON.stringify([address, width, height]);
    frame.replaceWith(placeholder);
  }
  return body.innerHTML;
}
