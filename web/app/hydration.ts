import { provideClientHydration, withI18nSupport } from '@angular/platform-browser';

/** The browser takes over the page as the server has drawn it, with the answers it was made of. */
export const hydrationProviders = [provideClientHydration(withI18nSupport())];
