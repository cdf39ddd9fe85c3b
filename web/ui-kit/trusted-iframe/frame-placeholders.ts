import { type EnvironmentInjector, createComponent } from '@angular/core';
import { parseUrl } from '@kernel/browser/parse-url';
import { TrustedIframeComponent } from './trusted-iframe.component';

/** The sites whose pages may stand inside a description. */
const FRAME_HOSTS: readonly string[] = ['store.steampowered.com', 'www.youtube.com', 'youtube.com'];

export function isFrameAllowed(address: unknown): address is string {
  const url = typeof address === 'string' ? parseUrl(address) : null;
  return url?.protocol === 'https:' && FRAME_HOSTS.includes(url.host);
}

/**
 * Puts a frame into each placeholder of a shown description: an element of the class
 * "replace-iframe" with the JSON text [address, width, height]. Writers can type placeholders of
 * their own, so each address is tested here, whatever made it. The others stay as they are.
 */
export function replaceFramePlaceholders(
  description: HTMLElement,
  application: EnvironmentInjector,
): void {
  for (const placeholder of description.querySelectorAll('.replace-iframe')) {
    const [url, width, height] = readPlaceholder(placeholder.textContent);
    if (!isFrameAllowed(url)) continue;

    const frame = createComponent(TrustedIframeComponent, { environmentInjector: application });
    frame.setInput('url', url);
    frame.setInput('width', width);
    frame.setInput('height', height);
    placeholder.replaceChildren(frame.location.nativeElement);
    placeholder.classList.remove('replace-iframe');
    frame.changeDetectorRef.detectChanges();
  }
}

function readPlaceholder(text: string): unknown[] {
  try {
    const values: unknown = JSON.parse(text);
    return Array.isArray(values) ? values : [];
  } catch {
    return [];
  }
}
