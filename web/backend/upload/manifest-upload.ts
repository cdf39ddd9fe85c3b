/*
 * Makes a function that puts a manifest at a given address. The factory needs an injection
 * context; the function it returns can run later, outside one.
 */
import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import type { ManifestUpload } from '@kernel/ports/build-upload';
import { firstValueFrom } from 'rxjs';

/** Puts a build's manifest beside it in the storage. */
export function manifestUpload() {
  const http = inject(HttpClient);
  // Read as text, since a reply such as "stored" would fail as JSON.
  const options = {
    headers: { 'Content-Type': 'application/json' },
    responseType: 'text',
  } as const;
  return async ({ url, manifestFile }: ManifestUpload): Promise<void> => {
    await firstValueFrom(http.put(url, manifestFile, options));
  };
}
