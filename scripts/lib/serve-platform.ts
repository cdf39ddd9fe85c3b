import { Secrets } from '../../server/data/secrets.ts';
import { startPlatform, type Platform } from '../../server/platform.ts';
import { pushKeys } from '../../server/notifications/pushes.ts';
import { readSettings } from '../../server/settings.ts';
import { buildSite, readSiteSettings, type SiteKind } from './site-build.ts';

/** Builds what changed, starts the platform server, and sees to it that it ends well. */
export async function servePlatform(...kinds: SiteKind[]): Promise<Platform> {
  const settings = readSettings();
  const site = readSiteSettings(settings);
  // Browsers take part in web push only with the key of the server that will write to them.
  const pushKey = pushKeys(new Secrets(settings.data)).publicKey;
  await Promise.all(
    kinds.map((kind) => buildSite(kind, site.production ? { ...site, pushKey } : site)),
  );

  const { hasSamples } = settings;
  const platform = await startPlatform(settings, { hasSamples, hasAdministrator: true });
  let end: Promise<void> | undefined;
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    // Service managers send it to all processes of a service, which also hand it on to each other.
    process.on(signal, () => void (end ??= platform.close().then(() => process.exit(0))));
  }
  return platform;
}

export function printWelcome({ settings, demoAccounts, firstAdministrator }: Platform): void {
  const row = (name: string, text: string) => console.log(`  ${name.padEnd(14)}${text}`);
  console.log('\nQuorvel Games is running. Ctrl+C stops it.');
  row('English', `${settings.server}/en`);
  row('Español', `${settings.server}/es`);
  if (firstAdministrator) {
    const { email, password } = firstAdministrator;
    console.log('\nThe administrator signs in with this, which is shown only now, and changes it:');
    row('admin', `${email}   ${password}`);
  }
  if (!demoAccounts.length) return;
  console.log('\nSign in with one of these, or register an account of your own:');
  for (const { role, email, password } of demoAccounts) row(role, `${email}   ${password}`);
}
