export interface Resolution {
  readonly gameWidth: number;
  readonly gameHeight: number;
}

/** Reads a size in pixels such as 800x600; nothing when a game has none. */
export function readResolution(text: string | null | undefined): Resolution | undefined {
  if (!text) return undefined;
  const [gameWidth, gameHeight] = text.split('x').map(Number);
  return gameWidth && gameHeight ? { gameWidth, gameHeight } : undefined;
}
