import { parts } from './parts.ts';

// Somebody who left the page while it was loading has taken the canvas along.
const { dom, runtime } = parts();
const canvas = dom?.canvas();
if (canvas) runtime?.start(canvas);
