import { type Sanitizer, SecurityContext, Service, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { parseUrl } from '@kernel/browser/parse-url';
import { environment } from '@kernel/environment/environment';
import { isPublicHost } from '@kernel/styles/image-address';

/** What the editor marks formats with, and the place of an embedded frame. */
const FORMAT =
  /^(ql-(align|direction|font|indent|size)-\w+|ql-(code-block|code-block-container|syntax|video)|replace-iframe)$/;

/** The framework's sanitiser has encoded every quotation mark that isn't its own. */
const CLASSES = / class="([^"]*)"/g;

/** What the browser calls by itself. */
const CALLS = / (?:background|poster|src|srcset)="([^"]*)"/g;

/** Starts by itself, or takes the keyboard from the page. */
const UNASKED = / (?:accesskey|autoplay|tabindex)="[^"]*"/g;

const OWN_ORIGINS = [environment.SERVER, environment.BUCKET_ENDPOINT];

/**
 * Makes HTML safe wherever a template shows it. The framework leaves the classes of foreign texts
 * as they are, with which a comment could look like any part of the site, wherever on the screen,
 * as it also could in a dialog, and lets their pictures call addresses of the reader's own network.
 */
@Service()
export class RichTextSanitizer implements Sanitizer {
  private readonly framework = inject(DomSanitizer);

  sanitize(context: SecurityContext, value: object | string | null): string | null {
    // Most titles and descriptions: they can't harm, and a page shows dozens of them.
    if (context === SecurityContext.HTML && typeof value === 'string' && !/[<&"]/.test(value)) {
      return value;
    }
    const safe = this.framework.sanitize(context, value);
    // Other objects are what the application itself vouches for.
    if (context !== SecurityContext.HTML || typeof value !== 'string') return safe;
    return (
      safe &&
      safe
        .replace(/(?<=<\/?)dialog\b/g, 'div')
        .replace(UNASKED, '')
        .replace(CLASSES, (_, names: string) => keepFormats(names))
        .replace(CALLS, (call, addresses: string) => (isPublic(addresses) ? call : ''))
    );
  }
}

function keepFormats(names: string): string {
  const formats = names.split(/\s+/).filter((name) => FORMAT.test(name));
  return formats.length ? ` class="${formats.join(' ')}"` : '';
}

/** Of one address, or of the several that a picture may have; those of the site itself will do. */
function isPublic(addresses: string): boolean {
  if (/^data:\S*$/.test(addresses)) return true;
  return addresses
    .split(/[\s,]+/)
    .map((address) => parseUrl(address, environment.SERVER))
    .every((url) => url && (OWN_ORIGINS.includes(url.origin) || isPublicHost(url.hostname)));
}
