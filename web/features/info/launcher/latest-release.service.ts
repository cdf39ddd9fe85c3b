import { HttpClient } from '@angular/common/http';
import { Service, inject } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { AppConstants } from '@kernel/environment/app-constants';

interface ReleaseFile {
  readonly name: string;
  /** In bytes. */
  readonly size: number;
}

export interface LatestRelease {
  readonly version: string;
  readonly files: { readonly windows?: ReleaseFile; readonly linux?: ReleaseFile };
}

/** Where the launcher's releases lie. */
export const RELEASES = `${AppConstants.BUCKET}/desktop`;

/** The newest launcher, as the feed tells of it that installed launchers read too. */
@Service()
export class LatestReleaseService {
  private readonly http = inject(HttpClient);

  get(): Observable<LatestRelease> {
    return this.http
      .get<{ release: string }>(`${RELEASES}/latest.json`)
      .pipe(map(({ release }) => JSON.parse(release)));
  }
}
