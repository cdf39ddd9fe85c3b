/*
 * Uploads builds from a real browser page as the demo developer and hands back what came of it.
 * Opening signs in, looks up one of the developer's games and puts a bundled script into a bare
 * page. A build then goes out through that script or as a plain request, and comes back the way
 * players get it. Downloading announces the build under the same file name that sending gives it,
 * so the two have to agree.
 */
import { build } from 'esbuild';
import type { Page } from 'puppeteer-core';
import type { Settings } from '../../server/settings.ts';
import type { Site } from './site.ts';

interface Outcome {
  /** All that the developer saw, in per cent. */
  readonly progress: readonly number[];
  readonly error?: string;
}

/** The demo developer in a browser, replacing the Linux build of one of their games. */
export class UploadsPage {
  readonly page: Page;
  readonly gameId: number;
  readonly #token: string;
  readonly #server: string;

  private constructor(page: Page, server: string, token: string, gameId: number) {
    this.page = page;
    this.gameId = gameId;
    this.#server = server;
    this.#token = token;
  }

  static async open(site: Site): Promise<UploadsPage> {
    const { settings } = site.platform;
    const developer = await site.demoAccount('developer');
    const { token } = developer;
    // The middle one of the token's parts, which are separated by dots, is JSON in base64url. The
    // id in its data tells which games belong to the developer.
    const { data } = JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString());
    // Only this page of the list is searched, so the developer needs a game among its entries.
    const { games } = await (await fetch(`${settings.server}/api/games?page=1&limit=50`)).json();
    const game = games.find(
      ({ developer }: { developer: { id: number } }) => developer.id === data.id,
    );

    // The visit leaves the token in the storage of the platform's origin. Setting the content
    // afterwards replaces the document but not its origin, so the script added next can still
    // reach that token.
    const page = await site.visit('/rules', { as: developer });
    await page.setContent('<input type="file">');
    await page.addScriptTag({ type: 'module', content: await bundle(settings) });
    // A module runs asynchronously, so the function may not be there yet when the tag is.
    await page.waitForFunction('window.uploadLinuxBuild');
    return new UploadsPage(page, settings.server, token, game.id);
  }

  /** Sends the archive, or leaves when that much of it is sent. */
  async send(archive: string, { leaveAt }: { leaveAt?: number } = {}): Promise<Outcome> {
    await this.#pick(archive);
    const build = { gameId: this.gameId, filename: 'new.zip', executableName: 'run.sh', leaveAt };
    // The call is passed as source text, with its options written in as JSON. An undefined leaveAt
    // drops out on the way, so the script sees no such option.
    return this.page.evaluate(`uploadLinuxBuild(${JSON.stringify(build)})`) as Promise<Outcome>;
  }

  /** Sends the archive as one request, past everything of ours. */
  async sendPlainly(archive: string, url: string): Promise<void> {
    await this.#pick(archive);
    await this.page.evaluate(async (url) => {
      await fetch(url, { method: 'PUT', body: document.querySelector('input')!.files![0]! });
    }, url);
  }

  /** The archive that players get once the new build is announced. */
  async download(): Promise<Buffer> {
    await this.#call('PUT', 'update-game-version', { linuxFileName: 'new.zip', linuxVersion: '2' });
    const { urls } = await this.#call('GET', 'prepare-download?os=linux');
    // Each address names a range for the launcher to ask for; without one the whole file comes.
    const archive = await fetch(urls[0]);
    return Buffer.from(await archive.arrayBuffer());
  }

  async #pick(archive: string): Promise<void> {
    const picker = await this.page.$('input');
    await picker!.uploadFile(archive);
  }

  async #call(method: string, operation: string, body?: object) {
    const response = await fetch(`${this.#server}/api/games/${this.gameId}/${operation}`, {
      method,
      headers: { Authorization: `Bearer ${this.#token}`, 'Content-Type': 'application/json' },
      body: body ? JSON.stringify(body) : null,
    });
    if (!response.ok) throw new Error(`${operation}: ${await response.text()}`);
    return response.json();
  }
}

/**
 * Nothing is written to disk: the bundle comes back as text. Each value under "define" replaces a
 * name in the source, so it has to be an expression itself; JSON.stringify puts the quotes around
 * the addresses that would otherwise be missing. The entry point and the aliases are relative to
 * the working directory, which therefore has to be the root of the repository.
 */
async function bundle({ server, bucket }: Settings): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: ['web/testing/uploads-page.ts'],
    bundle: true,
    format: 'esm',
    write: false,
    alias: { '@backend': './web/backend', '@kernel': './web/kernel' },
    define: {
      QUORVEL_PRODUCTION: 'false',
      QUORVEL_DESKTOP: 'false',
      QUORVEL_SERVER: JSON.stringify(server),
      QUORVEL_BUCKET: JSON.stringify(bucket),
      QUORVEL_PUSH_KEY: '""',
      QUORVEL_CAPTCHA_KEY: '""',
      QUORVEL_COMMUNITY: '{}',
      QUORVEL_ANALYTICS: 'null',
    },
    tsconfigRaw: {
      compilerOptions: { experimentalDecorators: true, useDefineForClassFields: false },
    },
  });
  return outputFiles[0]!.text;
}
