import { type Sanitizer, SecurityContext, Service, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** What the editor marks formats with, and the place of an embedded frame. */
const FORMAT =
  /^(ql-(align|direction|font|indent|size)-\w+|ql-(code-block|code-block-container|syntax|video)|replace-iframe)$/;

/** The framework's sanitiser has encoded every quotation mark that isn't its own. */
const CLASSES = / class="([^"]*)"/g;

/**
 * Makes HTML safe wherever a template shows it. The framework leaves the classes of foreign texts
 * as they are, with which a comment could look like any part of the site, wherever on the screen.
 */
@Service()
export class RichTextSanitizer implements Sanitizer {
  private readonly framework = inject(DomSanitizer);

  sanitize(context: SecurityContext, value: object | string | null): string | null {
    const safe = this.framework.sanitize(context, value);
    // Other objects are what the application itself vouches for.
    if (context !== SecurityContext.HTML || typeof value !== 'string') return safe;
    return safe && safe.replace(CLASSES, (_, names: string) => keepFormats(names));
  }
}

function keepFormats(names: string): string {
  const formats = names.split(/\s+/).filter((name) => FORMAT.test(name));
  return formats.length ? ` class="${formats.join(' ')}"` : '';
}
