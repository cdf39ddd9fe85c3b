import { isPlatformBrowser } from '@angular/common';
import { InjectionToken, PLATFORM_ID, inject } from '@angular/core';

/** Nothing where a page is drawn on the server, and where the browser keeps nothing for this site. */
export function storageOf(
  window: Window | null,
  kind: 'localStorage' | 'sessionStorage',
): Storage | undefined {
  try {
    return window?.[kind];
  } catch {
    return undefined;
  }
}

/** The browser's local storage, if it has one for this site. */
export const LOCAL_STORAGE = new InjectionToken<Storage | undefined>('local storage', {
  factory: () =>
    isPlatformBrowser(inject(PLATFORM_ID)) ? storageOf(window, 'localStorage') : undefined,
});
