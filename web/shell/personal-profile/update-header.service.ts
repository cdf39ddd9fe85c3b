import { Service } from '@angular/core';
import { Subject } from 'rxjs';

/** What the settings page has just saved of the user's own profile. */
export interface HeaderUpdate {
  readonly avatar: string;
  readonly banner: string;
  readonly urlIdentifier?: string | null;
}

/** Carries saved changes of the profile to the header, which is on screen at the same time. */
@Service()
export class UpdateHeaderService {
  private readonly updates = new Subject<HeaderUpdate>();
  readonly subscriber$ = this.updates.asObservable();

  emitData(data: HeaderUpdate): void {
    this.updates.next(data);
  }
}
