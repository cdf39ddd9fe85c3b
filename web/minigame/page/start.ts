import { parts } from './parts.ts';

// Somebody who left the page while it was loading has taken the canvas along.
const { dom, runtime } = parts();
const canvas = dom?.canvas();
if (canvas) {
  // The link that led here still has the focus, and would take the keys.
  (document.activeElement as HTMLElement | null)?.blur();
  runtime?.start(canvas);
}
