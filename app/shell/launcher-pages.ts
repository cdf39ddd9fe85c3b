import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance } from 'fastify';

export interface Answer {
  readonly status: number;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: Buffer;
}

export type Language = 'en' | 'es';

/** Path that answers with all settings. */
export const SETTINGS_PATH = '/.settings';

/**
 * The built web application, one folder for each language. It answers requests without listening
 * anywhere, so nothing outside the launcher's windows reaches it.
 */
export class LauncherPages {
  readonly #server: FastifyInstance;

  constructor(folder: string, language: Language, readSettings: () => Record<string, unknown>) {
    this.#server = fastify();
    this.#server.register(fastifyStatic, { root: folder, cacheControl: false });
    this.#server.get(SETTINGS_PATH, () => readSettings());
    this.#server.setNotFoundHandler((request, reply) => {
      const [, first] = request.url.split(/[/?]/);
      return reply
        .code(200)
        .sendFile(`${first === 'en' || first === 'es' ? first : language}/index.html`);
    });
    this.#server.addHook('onSend', async (_request, reply) => {
      // Pages of other origins, such as games in a frame, can neither read nor frame these.
      reply.header('cross-origin-resource-policy', 'same-origin');
      reply.header('x-frame-options', 'DENY');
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
