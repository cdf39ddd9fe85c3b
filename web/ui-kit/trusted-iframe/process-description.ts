import type { HtmlReader } from '@kernel/browser/html-reader';
import { isFrameAllowed } from '@ui-kit/trusted-iframe/frame-placeholders';

/** A frame whose markup a host has typed or pasted into the editor, which keeps it as text. */
export const TYPED_FRAME = /&lt;iframe\b(?:(?!&[lg]t;)[^<])*&gt;&lt;\/iframe&gt;/gi;

/** What a description says apart from frames, for those who see it as text. */
export const withoutTypedFrames = (description: string): string =>
  description.replace(TYPED_FRAME, '');

/**
 * The form in which a jam's description is shown. Frames of trusted sites become placeholders,
 * which outlast the sanitiser and turn into frames again once the description is on the page.
 */
export function processDescription(description: string, reader: HtmlReader): string {
  const body = reader.read(description.replace(TYPED_FRAME, (typed) => readFrame(typed, reader)));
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

/** The typed markup as a frame, if its site is trusted. */
function readFrame(typed: string, reader: HtmlReader): string {
  // The editor writes some blanks as non-breaking ones.
  const markup = reader.textOf(typed).replaceAll('\u00a0', ' ');
  const frame = reader.read(markup).querySelector('iframe');
  if (!frame || !isFrameAllowed(frame.getAttribute('src'))) return typed;
  for (const [name, size] of Object.entries({ width: '100%', height: 'auto' })) {
    if (!frame.getAttribute(name)) frame.setAttribute(name, size);
  }
  return frame.outerHTML;
}
