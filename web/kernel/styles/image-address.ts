const isImageExtension = (address: string) =>
  /.(jpg|jpeg|png|gif|bmp|webp)([?#].*)?$/i.test(address);

const isIp = (host: string) => /\d{1,3}(\.\d{1,3}){3}/.test(host);

function isPublicAddress(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return protocol === 'https:' && hostname !== 'localhost' && !isIp(hostname);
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
