// Builds the site and the launcher's pages, where something changed.
import { readSettings } from '../server/settings.ts';
import { buildSite, readSiteSettings } from './lib/site-build.ts';

const settings = readSiteSettings(readSettings());
await Promise.all([buildSite('web', settings), buildSite('desktop', settings)]);
