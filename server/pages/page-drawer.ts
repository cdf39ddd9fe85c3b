import { statSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { MessageChannel, Worker } from 'node:worker_threads';
import { placeOf, type Log } from '../frame/log.ts';
import { DRAWING_TIME, type Answer, type Drawn, type ToDraw, type ToServer } from './messages.ts';
import { PageStyles } from './page-styles.ts';

/** Characters of an answer; a page with more would keep all others waiting. */
const MOST_DRAWN = 300_000;

/** Those in texts are handed on as they are, which takes next to no time. */
const PICTURES = /data:image\/[^"\\]+/g;

/** Draws the site's pages for visitors who are not signed in, in a thread of its own. */
export class PageDrawer {
  readonly #bundle: string;
  readonly #ask: (path: string) => Promise<Answer>;
  readonly #log: Log;
  readonly #styles: PageStyles;
  #thread: Worker | undefined;
  /** When what the thread has read was built. */
  #built: number | undefined;

  /** `site` is the folder with the built site: what draws it lies beside it. */
  constructor(site: string, log: Log, ask: (path: string) => Promise<Answer>) {
    this.#bundle = join(site, '../server/server.mjs');
    this.#ask = ask;
    this.#log = log;
    this.#styles = new PageStyles(site);
  }

  /** Nothing where the browser has to draw the page itself. */
  async draw(path: string): Promise<Drawn | undefined> {
    const built = statSync(this.#bundle, { throwIfNoEntry: false })?.mtimeMs;
    if (!built) return undefined;
    if (built !== this.#built) this.#beginAnew(built);
    try {
      const { html, movedTo } = await this.#order(path);
      return { html: html && this.#styles.addTo(html, path.split('/')[1]!), movedTo };
    } catch (failure) {
      const [reason] = String(failure instanceof Error ? failure.message : failure).split('\n');
      this.#log(`${placeOf(path)} is left to the browser: ${reason}`);
      return undefined;
    }
  }

  /** The site has been built anew beside the running server: the old one's scripts are gone. */
  #beginAnew(built: number): void {
    this.#built = built;
    void this.#thread?.terminate();
    this.#thread = undefined;
  }

  #order(path: string): Promise<Drawn> {
    const thread = (this.#thread ??= this.#start());
    const { port1: port, port2: server } = new MessageChannel();
    return new Promise<Drawn>((done, fail) => {
      const giveUp = (reason: Error) => {
        if (this.#thread === thread) this.#thread = undefined;
        void thread.terminate();
        fail(reason);
      };
      // The thread ends a slow page by itself, unless it hangs.
      const late = setTimeout(() => giveUp(new Error('The thread hangs')), DRAWING_TIME * 2);
      port.on('close', () => {
        clearTimeout(late);
        fail(new Error('The thread ended'));
      });
      port.on('message', async (message: ToServer) => {
        if ('drawn' in message) done(message.drawn);
        else if ('failed' in message) fail(new Error(message.failed));
        else {
          // Breaks off when long answers fill the memory.
          const answer = await this.#ask(message.path).catch(() => undefined);
          const isFine = answer && answer.text.replace(PICTURES, '').length <= MOST_DRAWN;
          port.postMessage({
            question: message.question,
            answer: isFine ? answer : { status: 413, text: '' },
          });
        }
      });
      thread.postMessage({ path, server } satisfies ToDraw, [server]);
    });
  }

  #start(): Worker {
    const thread = new Worker(join(import.meta.dirname, 'drawing-thread.ts'), {
      workerData: pathToFileURL(this.#bundle).href,
    });
    thread.on('error', (failure) => {
      this.#log(`The thread that draws pages failed: ${failure.message}`);
      if (this.#thread === thread) this.#thread = undefined;
    });
    thread.unref();
    return thread;
  }

  async close(): Promise<void> {
    await this.#thread?.terminate();
  }
}
