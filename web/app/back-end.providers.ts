import { Provider } from '@angular/core';

/** Binds each abstract service to the implementation that calls the back end. */
export const repositoryProviders: Provider[] = [];
