import { Injectable } from '@angular/core';
import type { CssDeclarations } from '@kernel/records/appearance';
import { isBannedCss } from './banned-css';
import { isValidUrlImage } from './image-address';
import { readDeclarations } from './style-text';

const REFERENCE = /url\(([^)]*)(\)?)/gi;

// An escape spells an address, or url() itself, differently from what the test reads;
// these functions take addresses as plain strings, also from elsewhere.
const HIDDEN_REFERENCE = /\\|(image-set|image|src|cross-fade)\([^]*("|var\(|attr\(|env\()/i;

/** Decides whether the styles that a user wrote may be shown to every visitor. */
@Injectable({ providedIn: 'root' })
export class CssValidationService {
  private readonly localeErrorInvalidJSON = $localize`:@@kernel.styles.invalidJson:Invalid JSON`;
  private readonly localeErrorInvalidProperty = $localize`:@@kernel.styles.invalidProperty: is an invalid CSS property. Sorry`;
  private readonly localeErrorInvalidUrl = $localize`:@@kernel.styles.invalidUrl:Only image urls are allowed inside url(), verify that it is an image or check that the url is safe`;
  private message = '';

  /** What the last check found wrong; empty when it found nothing. */
  get errorMessage(): string {
    return this.message;
  }

  /** Gives the declarations of one section's style text, or fails with the message to show. */
  async getTrustedCSS(style: string): Promise<CssDeclarations> {
    const declarations = readDeclarations(style);
    if (!declarations) return this.refuse(this.localeErrorInvalidJSON);

    const banned = Object.keys(declarations).find(isBannedCss);
    if (banned !== undefined) return this.refuse(banned + this.localeErrorInvalidProperty);

    const images = await Promise.all(
      Object.entries(declarations).map(
        ([name, value]) => !isHiddenText(name, String(value)) && validateUrls(String(value)),
      ),
    );
    if (images.includes(false)) return this.refuse(this.localeErrorInvalidUrl);

    this.message = '';
    return declarations;
  }

  private refuse(message: string): never {
    this.message = message;
    throw message;
  }
}

/** A custom property could carry a plain address to where it works. */
const isHiddenText = (name: string, value: string) =>
  name.trim().startsWith('--') && /["']/.test(value);

/** Whether every address in a value is that of an image. */
async function validateUrls(value: string): Promise<boolean> {
  if (HIDDEN_REFERENCE.test(value)) return false;
  const references = [...value.matchAll(REFERENCE)];
  // The browser closes an unfinished url() by itself.
  if (references.some(([, , end]) => !end)) return false;
  const images = await Promise.all(references.map(([, address = '']) => isValidUrlImage(address)));
  return !images.includes(false);
}
