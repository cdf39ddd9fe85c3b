// The launcher alone, against a platform server that runs already.
import { spawn } from 'node:child_process';
import { readSettings } from '../server/settings.ts';
import { buildSite, readSiteSettings } from './lib/site-build.ts';
import { ensureBrowser } from './lib/system-packages.ts';

// Has to be set before the launcher starts, which inherits this process's environment.
process.env['QUORVEL_BROWSER'] = ensureBrowser();
await buildSite('desktop', readSiteSettings(readSettings()));
const launcher = spawn('node', ['app/main.ts'], { stdio: 'inherit' });
// The code is null when a signal ended the launcher, which then counts as 1.
launcher.on('exit', (code) => process.exit(code ?? 1));
process.on('SIGTERM', () => launcher.kill());
