export interface Resolution {
  readonly width: number;
  readonly height: number;
}

/** Reads a size in pixels such as 800x600; nothing when a game has none. */
export function readResolution(text: string | null | undefined): Resolution | undefined {
  if (!text) return undefined;
  const [width, height] = text.split('x').map(Number);
  return width && height ? { width, height } : undefined;
}
