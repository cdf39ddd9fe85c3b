// Everything a player sees: the platform server with its site, and the launcher where there is a display.
import { spawn } from 'node:child_process';
import { printWelcome, servePlatform } from './lib/serve-platform.ts';
import { ensureBrowser } from './lib/system-packages.ts';

const hasDisplay =
  process.platform !== 'linux' || Boolean(process.env['DISPLAY'] || process.env['WAYLAND_DISPLAY']);

if (hasDisplay) {
  process.env['QUORVEL_BROWSER'] = ensureBrowser();
  const platform = await servePlatform('web', 'desktop');
  const launcher = spawn('node', ['app/main.ts'], { stdio: 'inherit' });
  launcher.on('exit', () =>
    console.log(`\nThe launcher is closed. The site goes on at ${platform.settings.server}`),
  );
  process.once('exit', () => launcher.kill());
  printWelcome(platform);
} else {
  const platform = await servePlatform('web');
  console.log('\nNo display here, so the launcher stays closed.');
  printWelcome(platform);
}
