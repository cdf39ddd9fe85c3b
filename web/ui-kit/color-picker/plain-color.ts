let canvas: OffscreenCanvasRenderingContext2D | null | undefined;

/** The colour as the pop-up reads it, which knows neither names nor the newer ways to write one. */
export function toPlainColor(color: string): string {
  if (typeof OffscreenCanvas === 'undefined' || !CSS.supports('color', color)) return color;
  canvas ??= new OffscreenCanvas(1, 1).getContext('2d');
  if (!canvas) return color;
  canvas.fillStyle = color;
  return String(canvas.fillStyle);
}
