/** Fixed ids of the page's elements. */
export const CANVAS_ID = 'minigameCanvas';
export const FILE_CHOOSER_ID = 'filechooser';

/** What the four scripts of the page hand to one another. */
export interface GameParts {
  dom?: Dom;
  files?: Files;
  runtime?: Runtime;
}

export interface Dom {
  /** The page's canvas; nothing when the page was left meanwhile. */
  canvas(): HTMLCanvasElement | null;
  image(file: Blob): Promise<HTMLImageElement>;
  /** Lets the player choose a file; nothing when they chose none. */
  chooseFile(accepted: string): Promise<File | null>;
}

export interface Files {
  /** Opens a file of the game's folder. */
  open(path: string): Promise<Response>;
}

/** The game as the page sees it. It outlives the page in the document, suspended. */
export interface Runtime {
  /** Starts a game on a canvas; one that ran on an earlier canvas ends. */
  start(canvas: HTMLCanvasElement): void;
  suspended: boolean;
}

declare global {
  var bossFight: GameParts | undefined;
}

export function parts(): GameParts {
  return (globalThis.bossFight ??= {});
}
