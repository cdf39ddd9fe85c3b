import { parts } from './parts.ts';

const STORE = 'boss-fight';
const folder = new URL('..', (document.currentScript as HTMLScriptElement).src);

/** Only pages that came over a safe connection may keep files. */
async function store(): Promise<Cache | undefined> {
  try {
    return await globalThis.caches?.open(STORE);
  } catch {
    return undefined;
  }
}

/** Keeps a copy without making anybody wait for it. */
async function keep(address: string, answer: Response): Promise<void> {
  const kept = await store();
  await kept?.put(address, answer).catch(() => undefined);
}

parts().files = {
  async open(path) {
    const address = new URL(path, folder).href;
    try {
      const answer = await fetch(address);
      if (!answer.ok) throw new Error(`${path}: ${answer.status}`);
      void keep(address, answer.clone());
      return answer;
    } catch (error) {
      const copy = await (await store())?.match(address);
      if (copy) return copy;
      throw error;
    }
  },
};
