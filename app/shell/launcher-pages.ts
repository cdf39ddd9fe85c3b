import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

export interface Answer {
  readonly status: number;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: Buffer;
}

export type Language = 'en' | 'es';

export interface PagesOptions {
  /** Folder with the built pages, one sub-folder for each language. */
  readonly pages: string;
  /** Of addresses without one. */
  readonly language: Language;
  /** Markup that covers a page while it starts. */
  readonly splash: string;
  readSettings(): Record<string, unknown>;
}

/** Path that answers with all settings. */
export const SETTINGS_PATH = '/.settings';

/**
 * The built web application, one folder for each language. It answers requests without listening
 * anywhere, so nothing outside the launcher's windows reaches it.
 */
export class LauncherPages {
  readonly #server: FastifyInstance;

  constructor({ pages, language, splash, readSettings }: PagesOptions) {
    this.#server = fastify();
    this.#server.register(fastifyStatic, { root: pages, cacheControl: false, index: false });
    this.#server.get(SETTINGS_PATH, () => readSettings());
    const sendPage = async (request: FastifyRequest, reply: FastifyReply) => {
      const [, first] = request.url.split(/[/?]/);
      const folder = first === 'en' || first === 'es' ? first : language;
      const page = await readFile(join(pages, folder, 'index.html'), 'utf8');
      return reply
        .code(200)
        .type('text/html; charset=utf-8')
        .send(page.replace('<body>', (body) => body + splash));
    };
    for (const start of ['/en/', '/es/']) this.#server.get(start, sendPage);
    this.#server.setNotFoundHandler(sendPage);
    this.#server.addHook('onSend', async (_request, reply) => {
      // Pages of other origins, such as games in a frame, can neither read nor frame these.
      reply.header('cross-origin-resource-policy', 'same-origin');
      reply.header('x-frame-options', 'SAMEORIGIN');
      reply.header('x-content-type-options', 'nosniff');
    });
  }

  async answer(path: string): Promise<Answer> {
    const { statusCode, headers, rawPayload } = await this.#server.inject(path);
    return {
      status: statusCode,
      headers: Object.fromEntries(
        Object.entries(headers).map(([name, value]) => [name, String(value)]),
      ),
      body: rawPayload,
    };
  }
}
