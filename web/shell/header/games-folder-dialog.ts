import { InjectionToken, Type } from '@angular/core';

/**
 * Content of the launcher's dialog about the games folder, which the application fills in. It
 * receives its dialog as the input `dialog`.
 */
export const GAMES_FOLDER_DIALOG = new InjectionToken<() => Promise<Type<unknown>>>(
  'games folder dialog',
);
