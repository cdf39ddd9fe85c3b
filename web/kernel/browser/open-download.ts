/**
 * Downloads a file in a window of its own. Safari blocks windows that open only after a request:
 * then the download begins here, and the page stays.
 */
export function openDownload(window: Window | null, address: string): void {
  if (window?.open(address, '_blank') === null) window.location.assign(address);
}
