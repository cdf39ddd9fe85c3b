import type { HtmlReader } from '@kernel/browser/html-reader';
import { isFrameAllowed } from '@ui-kit/trusted-iframe/frame-placeholders';
import { TYPED_FRAME } from '@ui-kit/trusted-iframe/process-description';

/** The last one comes last, so that an escaped entity becomes the entity and not its character. */
const ENTITIES = [
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&quot;', '"'],
  ['&#39;', "'"],
  ['&amp;', '&'],
] as const;

/**
 * The form in which a stored description is shown. Frames of trusted sites become placeholders,
 * which outlast the sanitiser and turn into frames again once the description is on the page.
 */
export function processGameDescription(description: string, reader: HtmlReader): string {
  const body = reader.read(unescapeMarkup(description));
  for (const frame of Array.from(body.querySelectorAll('iframe'))) {
    const address = frame.getAttribute('src');
    if (!address) frame.remove();
    else if (isFrameAllowed(address)) frame.replaceWith(placeholderFor(frame, address));
  }
  return body.innerHTML;
}

/** Beside real markup, what is escaped is text for players, but for frames that were pasted. */
function unescapeMarkup(description: string): string {
  if (description.includes('<')) return description.replace(TYPED_FRAME, unescapeMarkup);
  return ENTITIES.reduce(
    (text, [entity, character]) => text.replaceAll(entity, character),
    description,
  );
}

function placeholderFor(frame: HTMLIFrameElement, address: string): HTMLElement {
  const placeholder = frame.ownerDocument.createElement('div');
  placeholder.className = 'replace-iframe';
  const size = [frame.getAttribute('width') || '100%', frame.getAttribute('height') || 'auto'];
  placeholder.textContent = JSON.stringify([address, ...size]);
  return placeholder;
}
