import { isPlatformBrowser } from '@angular/common';
import { Injectable, PLATFORM_ID, inject } from '@angular/core';

/** How the launcher names itself in the user agent of its windows: " Quorvel/<version>". */
const PRODUCT_TOKEN = ' quorvel/';

@Injectable({ providedIn: 'root' })
export class DesktopEnvironmentService {
  private readonly inBrowser = isPlatformBrowser(inject(PLATFORM_ID));

  /** Whether this page is shown by the launcher. */
  get isDesktop(): boolean {
    return this.inBrowser && navigator.userAgent.toLowerCase().includes(PRODUCT_TOKEN);
  }
}
