import { InjectionToken } from '@angular/core';

/** New address words by the old ones, of events that this user has moved: the way back leads to the old. */
export const MOVED_EVENTS = new InjectionToken('moved events', {
  factory: () => new Map<string, string>(),
});
