import { createHash } from 'node:crypto';
import { existsSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { join, relative, resolve } from 'node:path';
import { buildMinigame } from '../../web/minigame/build.ts';
import { compressFiles } from './compress-files.ts';
import { runProgram } from './run-program.ts';

const root = resolve(import.meta.dirname, '../..');
const SOURCES = [
  'web',
  'assets',
  'angular.json',
  'tsconfig.json',
  'tsconfig.web.json',
  'package.json',
];

/** The site for browsers, or the pages that the launcher carries with it. */
export type SiteKind = 'web' | 'desktop';

export interface SiteSettings {
  readonly server: string;
  readonly bucket: string;
  /** A release build: it runs the service worker and insists on its keys. */
  readonly production: boolean;
  readonly pushKey: string;
  readonly captchaKey: string;
  /** The platform's addresses on other sites. */
  readonly community: Readonly<Record<string, string>>;
  /** The script that counts visits, and for whom; null for none. */
  readonly analytics: { readonly script: string; readonly property: string } | null;
}

function readJson(env: NodeJS.ProcessEnv, name: string, example: string) {
  try {
    return JSON.parse(env[name] || 'null');
  } catch {
    throw new Error(`${name} must be JSON, as in ${example}`);
  }
}

export function readSiteSettings(
  origins: { server: string; bucket: string },
  env: NodeJS.ProcessEnv = process.env,
): SiteSettings {
  const settings = {
    server: origins.server,
    bucket: origins.bucket,
    production: env['QUORVEL_PRODUCTION'] === 'true',
    pushKey: env['QUORVEL_PUSH_KEY'] ?? '',
    captchaKey: env['QUORVEL_CAPTCHA_KEY'] ?? '',
    community: readJson(env, 'QUORVEL_COMMUNITY', '{"youtube":"https://..."}') ?? {},
    analytics: readJson(env, 'QUORVEL_ANALYTICS', '{"script":"https://...","property":"..."}'),
  };
  if (settings.production && !settings.captchaKey) {
    throw new Error(
      'A release needs the site key of the captcha service: set QUORVEL_CAPTCHA_KEY. ' +
        'Without it programs could register.',
    );
  }
  return settings;
}

function definitions(kind: SiteKind, settings: SiteSettings): string[] {
  return Object.entries({
    QUORVEL_PRODUCTION: settings.production,
    QUORVEL_DESKTOP: kind === 'desktop',
    QUORVEL_SERVER: settings.server,
    QUORVEL_BUCKET: settings.bucket,
    QUORVEL_PUSH_KEY: kind === 'desktop' ? '' : settings.pushKey,
    QUORVEL_CAPTCHA_KEY: settings.captchaKey,
    QUORVEL_COMMUNITY: settings.community,
    QUORVEL_ANALYTICS: kind === 'desktop' ? null : settings.analytics,
  }).map(([name, value]) => `--define=${name}=${JSON.stringify(value)}`);
}

/** A text that changes whenever the build would come out differently. */
function fingerprint(options: readonly string[]): string {
  const hash = createHash('sha256').update(options.join('\n'));
  const add = (path: string): void => {
    const entry = statSync(path);
    if (entry.isDirectory()) {
      for (const name of readdirSync(path).sort()) add(join(path, name));
    } else {
      hash.update(`${path}:${entry.size}:${entry.mtimeMs}\n`);
    }
  };
  SOURCES.forEach((source) => add(join(root, source)));
  return hash.digest('hex');
}

/**
 * Builds both languages into `folder`, unless what lies there is still right.
 * Answers with the folder that holds `en` and `es`.
 */
export async function buildSite(
  kind: SiteKind,
  settings: SiteSettings,
  folder = `dist/${kind}`,
): Promise<string> {
  const target = join(root, folder);
  const site = join(target, 'browser');
  const stamp = join(target, '.built-from');
  const options = [`--configuration=${kind}`, ...definitions(kind, settings)];
  const wanted = fingerprint(options);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return site;

  console.log(`Building the ${kind === 'web' ? 'site' : 'launcher pages'} ...`);
  // A server may be running on what is there: browsers would keep half a script of it for a year.
  const fresh = `${target}.new`;
  const output = relative(root, fresh);
  const build = await runProgram('ng', ['build', ...options, `--output-path=${output}`]);
  if (!build.ok) throw new Error(`The site does not build:\n${build.output}`);
  for (const language of ['en', 'es']) {
    const title = settings.community['minigameTitle'] ?? 'The Night Warden';
    await buildMinigame(join(fresh, 'browser', language, 'assets/boss-fight'), title);
  }
  if (kind === 'web') await compressFiles(join(fresh, 'browser'));
  await rm(target, { recursive: true, force: true });
  await rename(fresh, target);
  writeFileSync(stamp, wanted);
  return site;
}
