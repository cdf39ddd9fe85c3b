import { parts } from './parts.ts';

const folder = new URL('..', (document.currentScript as HTMLScriptElement).src);

parts().files = {
  async open(path) {
    const answer = await fetch(new URL(path, folder));
    if (!answer.ok) throw new Error(`${path}: ${answer.status}`);
    return answer;
  },
};

// A worker serves only pages inside its own folder: the game installed as an application, which is
// to start without a connection. On the site's page it could do nothing.
if (location.href.startsWith(folder.href)) {
  navigator.serviceWorker
    ?.register(new URL('worker.js', folder))
    .catch((error: unknown) => console.warn('The game will not start offline:', error));
}
