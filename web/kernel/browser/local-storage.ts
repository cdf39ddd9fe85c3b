import { isPlatformBrowser } from '@angular/common';
import { InjectionToken, PLATFORM_ID, inject } from '@angular/core';

/** The browser's local storage; nothing where a page is drawn on the server. */
export const LOCAL_STORAGE = new InjectionToken<Storage | undefined>('local storage', {
  factory: () => (isPlatformBrowser(inject(PLATFORM_ID)) ? localStorage : undefined),
});
