import { Injectable, signal } from '@angular/core';

/** What the views of the panel share as long as the administrator stays there. */
@Injectable()
export class AdminPage {
  /** What stands in the one search box. */
  readonly searchInput = signal<string | undefined>('');
}
