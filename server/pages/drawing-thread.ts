// The thread in which the site's pages are drawn, so that the API never waits for one.
import { parentPort, workerData, type MessagePort } from 'node:worker_threads';
import { DRAWING_TIME, type Answer, type Drawn, type ToDraw, type ToServer } from './messages.ts';

interface Drawing {
  ask(path: string): Promise<Answer>;
  fail(reason: unknown): void;
  readonly signal: AbortSignal;
}

/**
 * Read once as the thread starts, so a new build needs a new thread.
 */
const { draw }: { draw(path: string, drawing: Drawing): Promise<Drawn> } = await import(workerData);

const reasonOf = (failure: unknown): string =>
  failure instanceof Error || (failure && typeof failure === 'object' && 'message' in failure)
    ? String(failure.message)
    : String(failure);

async function drawPage(path: string, server: MessagePort): Promise<Drawn> {
  // Answers may come in any order: each finds its asker by the place here, 0 for the first.
  const waiting: ((answer: Answer) => void)[] = [];
  server.on('message', ({ question, answer }) => waiting[question]!(answer));
  const failures: unknown[] = [];

  const drawn = await draw(path, {
    ask: (question) =>
      new Promise((answered) => {
        const number = waiting.push(answered) - 1;
        server.postMessage({ question: number, path: question } satisfies ToServer);
      }),
    // Only noted, as the drawing may go on; the first one then refuses the page even if it has
    // been drawn.
    fail: (reason) => failures.push(reason),
    signal: AbortSignal.timeout(DRAWING_TIME),
  });
  if (failures.length > 0) throw failures[0];
  return drawn;
}

// Drawings may overlap while they wait for answers; each has its own channel, so their questions
// never mix.
parentPort!.on('message', async ({ path, server }: ToDraw) => {
  try {
    server.postMessage({ drawn: await drawPage(path, server) } satisfies ToServer);
  } catch (failure) {
    server.postMessage({ failed: reasonOf(failure) } satisfies ToServer);
  } finally {
    // Closes the other end too, which stops the timer there.
    server.close();
  }
});
