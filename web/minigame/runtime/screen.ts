/** The view of the rules, in their pixels. */
export const VIEW_WIDTH = 640;
export const VIEW_HEIGHT = 480;

/** Room that the page needs under the picture, in CSS pixels. */
const BELOW = 48;
const SMALLEST_CONTROLS = 170;
/** What is left to the controls beside the picture of a small phone, rather than halve the picture. */
const NARROWEST_CONTROLS = 120;
const LARGEST_CONTROLS = 280;
/** From this density on nobody can see that some dots are a hair wider than others. */
const FINE = 2.5;

export interface Place {
  x: number;
  y: number;
  /** Width and height. */
  size: number;
}

/** What the notice about cookies covers at the window's end; the site keeps as much room for it. */
const noticeHeight = (): number =>
  document.querySelector<HTMLElement>('app-cookie-banner')?.offsetHeight ?? 0;

/**
 * The canvas: the view in the largest whole step that fits, and room for the touch controls below
 * or beside it. All places are in device pixels.
 */
export class Screen {
  readonly canvas: HTMLCanvasElement;
  readonly context: CanvasRenderingContext2D;
  scale = 1;
  left = 0;
  top = 0;
  readonly dpad: Place = { x: 0, y: 0, size: 0 };
  readonly buttonA: Place = { x: 0, y: 0, size: 0 };
  readonly buttonB: Place = { x: 0, y: 0, size: 0 };
  #density = 1;

  constructor(canvas: HTMLCanvasElement) {
    this.canvas = canvas;
    this.context = canvas.getContext('2d', { alpha: false })!;
  }

  /** Fits everything into what is seen of the window; `hasControls` while the player steers by touch. */
  fit(hasControls: boolean): void {
    this.#density = window.devicePixelRatio || 1;
    const width = document.documentElement.clientWidth;
    const isWide = width > window.innerHeight;
    const height = window.innerHeight - noticeHeight();
    const above = this.canvas.getBoundingClientRect().top + window.scrollY;
    if (!hasControls) {
      // A low window shows the picture without what is above it, as soon as somebody plays.
      this.#scaleTo(width, Math.max(height - above, Math.min(VIEW_HEIGHT, window.innerHeight)));
      this.#resize(VIEW_WIDTH * this.scale, VIEW_HEIGHT * this.scale, 0, 0);
    } else if (isWide) {
      const room = Math.max((width - VIEW_WIDTH / 2) / 2, NARROWEST_CONTROLS);
      this.#scaleTo(width - 2 * Math.min(room, SMALLEST_CONTROLS), height);
      const all = Math.floor(width * this.#density);
      const side = Math.floor((all - VIEW_WIDTH * this.scale) / 2);
      this.#resize(all, VIEW_HEIGHT * this.scale, side, 0);
      this.#placeControls(0, 0, side, this.canvas.height, all - side);
    } else {
      this.#scaleTo(width, height - SMALLEST_CONTROLS);
      const all = Math.floor(width * this.#density);
      const viewHeight = VIEW_HEIGHT * this.scale;
      const room = height - above - BELOW - viewHeight / this.#density;
      const controls = Math.min(Math.max(room, SMALLEST_CONTROLS), LARGEST_CONTROLS);
      const below = Math.floor(controls * this.#density);
      this.#resize(all, viewHeight + below, Math.floor((all - VIEW_WIDTH * this.scale) / 2), 0);
      this.#placeControls(0, viewHeight, all / 2, below, all / 2);
    }
  }

  /** A place in the window, in device pixels of the canvas. */
  toCanvas(event: { clientX: number; clientY: number }): { x: number; y: number } {
    const box = this.canvas.getBoundingClientRect();
    return {
      x: ((event.clientX - box.left) * this.canvas.width) / box.width,
      y: ((event.clientY - box.top) * this.canvas.height) / box.height,
    };
  }

  #scaleTo(width: number, height: number): void {
    const most = Math.min(width / VIEW_WIDTH, Math.max(height, 200) / VIEW_HEIGHT) * this.#density;
    // The pictures are made of dots that take two pixels of the view, so a half step is still a
    // whole number of device pixels for each dot.
    const step = this.#density >= FINE || most < 1 ? 0.25 : 0.5;
    this.scale = Math.max(step, Math.floor(most / step) * step);
  }

  #resize(width: number, height: number, left: number, top: number): void {
    this.left = left;
    this.top = top;
    this.canvas.width = Math.floor(width);
    this.canvas.height = Math.floor(height);
    this.canvas.style.width = `${this.canvas.width / this.#density}px`;
    this.canvas.style.height = `${this.canvas.height / this.#density}px`;
    this.context.imageSmoothingEnabled = false;
  }

  /** The pad in the middle of one area, the two buttons in that of another of the same size. */
  #placeControls(left: number, top: number, width: number, height: number, right: number): void {
    const size = Math.min(width * 0.86, height * 0.86);
    Object.assign(this.dpad, { x: left + width / 2, y: top + height / 2, size });
    const button = size * 0.48;
    const middle = { x: right + width / 2, y: top + height / 2 };
    const apart = button * 0.58;
    Object.assign(this.buttonA, { x: middle.x + apart, y: middle.y - apart * 0.6, size: button });
    Object.assign(this.buttonB, { x: middle.x - apart, y: middle.y + apart * 0.6, size: button });
  }
}
