// What `npm run dev` hands on to the server, which takes its pages for the site's own.
import type { IncomingMessage } from 'node:http';

const SERVER = 'http://localhost:4300';
const server = { target: SERVER, headers: { origin: SERVER } };

interface Proxy {
  on(event: 'proxyRes', listener: (answer: IncomingMessage) => void): void;
}

/** Sign-ins through a provider come back to these pages, which have no language in their address. */
function bringBack({ headers }: IncomingMessage): void {
  if (!headers.location?.startsWith(SERVER)) return;
  headers.location = headers.location.slice(SERVER.length).replace(/^\/(en|es)\//, '/');
}

export default {
  '/api': { ...server, configure: (proxy: Proxy) => proxy.on('proxyRes', bringBack) },
  '/socket.io': { ...server, ws: true },
};
