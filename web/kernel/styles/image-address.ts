import { parseUrl } from '@kernel/browser/parse-url';

const isImageExtension = (address: string) =>
  /.(jpg|jpeg|png|gif|bmp|webp)([?#].*)?$/i.test(address);

const isIp = (host: string) => /\d{1,3}(\.\d{1,3}){3}|^\[/.test(host);

/** Names that only a network of one's own knows, besides those of a single word. */
const PRIVATE_HOST = /\.(localhost|local|internal|intranet|private|corp|lan|home|home\.arpa)$/;

/** Whether everybody means the same by it, and not something of the visitor's own network. */
export function isPublicHost(hostname: string): boolean {
  // A full stop at the end changes nothing.
  const host = hostname.replace(/\.$/, '');
  return host.includes('.') && !isIp(host) && !PRIVATE_HOST.test(host);
}

function isPublicAddress(address: string): boolean {
  const url = parseUrl(address);
  return url?.protocol === 'https:' && isPublicHost(url.hostname);
}

function load(address: string): Promise<boolean> {
  return new Promise((done) => {
    const image = new Image();
    image.onload = () => done(true);
    image.onerror = () => done(false);
    image.src = address;
  });
}

/**
 * Whether the address is that of an image on a public host. An address that isn't public is
 * never called: it could be one of the visitor's own network.
 */
export async function isValidUrlImage(address: string): Promise<boolean> {
  return isPublicAddress(address) && isImageExtension(address) && (await load(address));
}
