import { DestroyRef, inject } from '@angular/core';
import { MetaService } from './meta.service';

/** Called while a page is created: search engines leave it out as long as it is shown. */
export function hideFromSearchEngines(): void {
  const meta = inject(MetaService);
  meta.addRobotsNoIndex();
  inject(DestroyRef).onDestroy(() => meta.removeRobotsNoIndex());
}
