import { AngularAppEngine } from '@angular/ssr';
import { environment } from '@kernel/environment/environment';
import { withLateScripts } from './app/drawing/late-scripts';

/** What the platform server does for one page while it is drawn. */
export interface Drawing {
  /** Reads a path of the API, as a visitor who is not signed in. */
  ask(path: string): Promise<{ readonly status: number; readonly text: string }>;
  /** The page can't be drawn: the browser has to do it. */
  fail(reason: unknown): void;
  readonly signal: AbortSignal;
}

const { hostname } = new URL(environment.SERVER);
const engine = new AngularAppEngine({ allowedHosts: [hostname] });

/** The page at this path as HTML, or the path of the one that stands for it. */
export async function draw(path: string, drawing: Drawing) {
  const request = new Request(environment.SERVER + path, { signal: drawing.signal });
  const response = await engine.handle(request, drawing);
  const html = await response?.text();
  return {
    html: html && withLateScripts(html),
    movedTo: response?.headers.get('location') ?? undefined,
  };
}
