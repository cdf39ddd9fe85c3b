// Keeps every file of the game, so that the installed game starts without a connection.

const STORE = 'boss-fight';

/** The events of a service worker, which the types of pages don't know. */
interface WorkerEvent extends Event {
  readonly request: Request;
  waitUntil(done: Promise<unknown>): void;
  respondWith(answer: Promise<Response>): void;
}

async function keepEverything(): Promise<void> {
  const files: string[] = await (await fetch('scripts/offline.json')).json();
  await (await caches.open(STORE)).addAll(files);
}

/** The newest file while there is a connection, else the one that was kept. */
async function answer(request: Request): Promise<Response> {
  const store = await caches.open(STORE);
  try {
    const fresh = await fetch(request);
    if (fresh.ok) await store.put(request, fresh.clone());
    return fresh;
  } catch (error) {
    const kept = await store.match(request, { ignoreSearch: true });
    if (kept) return kept;
    throw error;
  }
}

addEventListener('install', (event) => (event as WorkerEvent).waitUntil(keepEverything()));
addEventListener('fetch', (event) => {
  const { request, respondWith } = event as WorkerEvent;
  if (request.method === 'GET') respondWith.call(event, answer(request));
});
