import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance } from 'fastify';
import { randomInt } from 'node:crypto';
import type { AddressInfo } from 'node:net';
import { unityHeaders } from '../../web/kernel/games/unity-files.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';
import { fileAt, type GameFolders } from './game-folders.ts';

/** Settings key of the port: a game's saves belong to its whole address. */
export const HTML_GAMES_PORT = 'html-games-port';

/**
 * Out of the range from which systems give ports to any program that connects somewhere: one of
 * those would be taken now and then, and the saves out of reach.
 */
const newPort = () => randomInt(20_000, 30_000);

/** Browsers send the cookies that one game has set for all to each of them, up to this many bytes. */
const MOST_COOKIES = 1024 * 1024;

const HOST = /^g(\d+)\.quorvel-games\.localhost(?::\d+)?$/;

/**
 * Serves installed HTML games on this computer, each under an address of its own: a game reaches
 * neither the launcher's pages nor the saves of other games.
 */
export class HtmlGames {
  readonly #server: FastifyInstance;
  readonly #settings: LauncherSettings;

  constructor(folders: GameFolders, settings: LauncherSettings) {
    this.#settings = settings;
    this.#server = fastify({
      forceCloseConnections: true,
      http: { maxHeaderSize: MOST_COOKIES },
    });
    this.#server.register(fastifyStatic, {
      root: '/',
      serve: false,
      setHeaders: (reply, path) => reply.headers(unityHeaders(path)),
    });
    this.#server.get<{ Params: { '*': string } }>('/*', async (request, reply) => {
      const [, id] = HOST.exec(request.headers.host ?? '') ?? [];
      if (!id) return reply.code(404).send();
      const asked = request.params['*'].replace(/(^|\/)$/, '$1index.html');
      const folder = folders.build(id, true);
      // Earlier versions have left accents apart in the names of files; some games ask like that.
      for (const path of [asked, asked.normalize()]) {
        // What the links of one build went through, a later one may have replaced: then they lead
        // anywhere on this computer, and the game could read it.
        if (await fileAt(folder, `./${path}`)) return reply.sendFile(path, folder);
      }
      return reply.code(404).send();
    });
  }

  async start(): Promise<void> {
    const listen = (port: number) => this.#server.listen({ host: '127.0.0.1', port });
    const usual = this.#settings.number(HTML_GAMES_PORT);
    // Another program may have taken the port: until the next start, games run without their saves.
    await listen(usual ?? newPort()).catch(() => listen(0));
    if (!usual) this.#settings.change({ [HTML_GAMES_PORT]: this.#port });
  }

  addressOf(id: string): string {
    return `http://g${id}.quorvel-games.localhost:${this.#port}/`;
  }

  get #port(): number {
    return (this.#server.server.address() as AddressInfo).port;
  }

  async close(): Promise<void> {
    await this.#server.close();
  }
}
