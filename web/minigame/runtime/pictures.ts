/*
 * Draws sprites, stretchable panels, text and plain boxes on a canvas whose context and scale have
 * to be set from outside before the first drawing. Each drawing method looks up its kind or font
 * in the project, takes the loaded picture or a tinted copy of it, and rounds positions to device
 * pixels. Tinted copies and wrapped lines are cached, so repeated frames cost little more than the
 * drawing itself.
 */
import type { AnimationData, FontData, FrameData, KindData, Project } from '../project/project.ts';

type Sheet = HTMLImageElement | HTMLCanvasElement;

/** A copy of a white picture in another colour, as the effect "Tint" shows it. */
function tint(image: Sheet, colour: string): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = image.width;
  canvas.height = image.height;
  // Multiplying turns white into the colour but also fills the transparent parts, so the last step
  // draws the image again as a mask to cut its shape back out.
  const context = canvas.getContext('2d')!;
  context.drawImage(image, 0, 0);
  context.globalCompositeOperation = 'multiply';
  context.fillStyle = colour;
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.globalCompositeOperation = 'destination-in';
  context.drawImage(image, 0, 0);
  return canvas;
}

/**
 * Once the frames run out, the last one stays, or the animation repeats from `loopsTo`. With 6
 * frames and `loopsTo` 2, frame 7 becomes 2 + (5 % 4) = 3. Time must not be negative: a negative
 * index would pass the first check.
 */
function frameAt({ frames, speed, loopsTo }: AnimationData, time: number): number {
  const frame = Math.floor(time * speed);
  if (frame < frames.length) return frame;
  if (loopsTo === null) return frames.length - 1;
  return loopsTo + ((frame - loopsTo) % (frames.length - loopsTo));
}

/**
 * Fills each line greedily and drops the blank where it breaks. A word wider than `width` is not
 * cut but gets a line of its own, and an empty paragraph still yields an empty line.
 */
function wrap(text: string, widthOf: (text: string) => number, width: number): string[] {
  const lines: string[] = [];
  for (const paragraph of text.split('\n')) {
    // Blanks at the start of a line are kept: they indent it.
    const [first = '', ...words] = paragraph.split(/(?<=\S) /);
    let line = first;
    for (const word of words) {
      if (widthOf(`${line} ${word}`) > width) {
        lines.push(line);
        line = word;
      } else {
        line += ` ${word}`;
      }
    }
    lines.push(line);
  }
  return lines;
}

/** The game's pictures, and how each make of them is put on the canvas. */
export class Pictures {
  /**
   * Needed by what draws; `pointOf` and `textWidth` work without it.
   */
  context!: CanvasRenderingContext2D;
  /** Device pixels for one pixel of the view. */
  scale = 1;

  readonly #project: Project;
  readonly #images: ReadonlyMap<string, HTMLImageElement>;
  /**
   * By image, then by colour. Nothing is ever removed, so each new colour keeps one more canvas.
   */
  readonly #tinted = new Map<string, Map<string, HTMLCanvasElement>>();
  readonly #wrapped = new Map<string, string[]>();

  constructor(project: Project, images: ReadonlyMap<string, HTMLImageElement>) {
    this.#project = project;
    this.#images = images;
  }

  /** A sprite with its origin at a point; `time` chooses the frame of its animation. */
  sprite(
    kind: string,
    animation: string,
    time: number,
    x: number,
    y: number,
    size = 1,
    colour = '',
  ): void {
    // The origin is scaled along with the frame, so it stays on the point at any size: with
    // `originX` 16, `size` 2 and `x` 100, the left edge is at 68.
    const frame = this.#frame(kind, animation, time);
    this.context.drawImage(
      this.#sheet(this.#kind(kind).image, colour),
      frame.left,
      0,
      frame.width,
      frame.height,
      this.#snap(x - frame.originX * size),
      this.#snap(y - frame.originY * size),
      frame.width * size,
      frame.height * size,
    );
  }

  /** The point of an image where another part is fixed, seen from the image's origin. */
  pointOf(kind: string, animation: string, time: number, name: string): readonly [number, number] {
    // The result is not scaled, so a caller that draws at another size has to multiply it. A name
    // without a point counts as the frame's top left corner.
    const frame = this.#frame(kind, animation, time);
    const point = frame.points[name] ?? [0, 0];
    return [point[0] - frame.originX, point[1] - frame.originY];
  }

  /** A picture of any size whose edges keep theirs. */
  patch(kind: string, x: number, y: number, width: number, height: number, colour = ''): void {
    // Corners keep their size, edges stretch one way and the middle both ways. A frame 32 wide
    // with side margins of 8, drawn 100 wide, stretches its middle 16 to 84. Without margins the
    // middle is the whole frame.
    const { image, margins = [0, 0, 0, 0], animations } = this.#kind(kind);
    const frame = animations['Default']!.frames[0]!;
    const sheet = this.#sheet(image, colour);
    const [left, top, right, bottom] = margins;
    const across = frame.width - left - right;
    const down = frame.height - top - bottom;
    // Each edge on a whole device pixel of its own, or the parts would show their seams.
    const x0 = this.#snap(x);
    const y0 = this.#snap(y);
    const x1 = this.#snap(x + left);
    const y1 = this.#snap(y + top);
    const x2 = this.#snap(x + width - right);
    const y2 = this.#snap(y + height - bottom);
    const x3 = this.#snap(x + width);
    const y3 = this.#snap(y + height);
    const endX = frame.width - right;
    const endY = frame.height - bottom;
    this.#part(sheet, 0, 0, left, top, x0, y0, x1, y1);
    this.#part(sheet, left, 0, across, top, x1, y0, x2, y1);
    this.#part(sheet, endX, 0, right, top, x2, y0, x3, y1);
    this.#part(sheet, 0, top, left, down, x0, y1, x1, y2);
    this.#part(sheet, left, top, across, down, x1, y1, x2, y2);
    this.#part(sheet, endX, top, right, down, x2, y1, x3, y2);
    this.#part(sheet, 0, endY, left, bottom, x0, y2, x1, y3);
    this.#part(sheet, left, endY, across, bottom, x1, y2, x2, y3);
    this.#part(sheet, endX, endY, right, bottom, x2, y2, x3, y3);
  }

  /** Lines of text, the first `typed` characters of them. */
  text(
    font: string,
    text: string,
    x: number,
    y: number,
    size = 1,
    colour = '',
    width = Infinity,
    typed = Infinity,
  ): void {
    const data = this.#font(font);
    const sheet = this.#sheet(data.image, colour);
    let left = typed;
    let top = y;
    // The whole text is wrapped even while only some of it is typed, so no word jumps to the next
    // line halfway. Widths are measured at size 1, hence the division.
    for (const line of this.#lines(font, text, width / size)) {
      let at = x;
      for (let index = 0; index < line.length && left > 0; index++, left--) {
        at += this.#glyph(data, sheet, line, index, at, top, size);
      }
      // The newline or blank lost at the break counts as typed too: 4 of "ab\ncd" shows "ab" and
      // "c".
      left--;
      top += data.cellHeight * size;
    }
  }

  textWidth(font: string, text: string, size = 1): number {
    const { characters, advances } = this.#font(font);
    let width = 0;
    // A character that the font lacks adds nothing.
    for (const character of text) width += advances[characters.indexOf(character)] ?? 0;
    return width * size;
  }

  box(x: number, y: number, width: number, height: number, colour: string): void {
    // Only the corner is rounded; width and height are used as given.
    this.context.fillStyle = colour;
    this.context.fillRect(this.#snap(x), this.#snap(y), width, height);
  }

  /** Copies a part of a sheet; parts without any size are left out. */
  #part(
    sheet: Sheet,
    fromX: number,
    fromY: number,
    fromWidth: number,
    fromHeight: number,
    left: number,
    top: number,
    right: number,
    bottom: number,
  ): void {
    // A panel narrower than its margins has its right edge before its left; a negative width would
    // still paint.
    if (fromWidth <= 0 || fromHeight <= 0 || right <= left || bottom <= top) return;
    this.context.drawImage(
      sheet,
      fromX,
      fromY,
      fromWidth,
      fromHeight,
      left,
      top,
      right - left,
      bottom - top,
    );
  }

  #glyph(
    font: FontData,
    sheet: Sheet,
    line: string,
    index: number,
    x: number,
    y: number,
    size: number,
  ): number {
    // Cells follow the character codes from the blank, 32, onwards. With 16 columns, "A" (65) is
    // place 33: column 1, row 2. Codes outside the table draw nothing and take no room, while the
    // blank only moves on.
    const place = line.charCodeAt(index) - 32;
    const advance = font.advances[place];
    if (advance === undefined) return 0;
    if (place > 0) {
      this.context.drawImage(
        sheet,
        (place % font.columns) * font.cellWidth,
        Math.floor(place / font.columns) * font.cellHeight,
        font.cellWidth,
        font.cellHeight,
        this.#snap(x),
        this.#snap(y),
        font.cellWidth * size,
        font.cellHeight * size,
      );
    }
    return advance * size;
  }

  #lines(name: string, text: string, width: number): readonly string[] {
    let lines = this.#wrapped.get(text);
    if (!lines) {
      lines = wrap(text, (part) => this.textWidth(name, part), width);
      // Emptied as a whole when over 200 texts are kept, which bounds the memory that changing
      // texts take.
      if (this.#wrapped.size > 200) this.#wrapped.clear();
      this.#wrapped.set(text, lines);
    }
    return lines;
  }

  /**
   * Checking for an own property keeps inherited names such as "constructor" from passing as
   * animations.
   */
  #frame(kind: string, name: string, time: number): FrameData {
    const { animations } = this.#kind(kind);
    // A player's own script may ask for a pose that there is not.
    const known = Object.hasOwn(animations, name) ? name : Object.keys(animations)[0]!;
    const animation = animations[known]!;
    return animation.frames[frameAt(animation, time)]!;
  }

  #kind(name: string): KindData {
    // The name has to exist in the project; callers use the result unchecked.
    return this.#project.kinds[name]!;
  }

  #font(name: string): FontData {
    return this.#project.fonts[name]!;
  }

  #sheet(image: string, colour: string): Sheet {
    const sheet = this.#images.get(image)!;
    if (!colour) return sheet;
    let colours = this.#tinted.get(image);
    if (!colours) this.#tinted.set(image, (colours = new Map()));
    let tinted = colours.get(colour);
    if (!tinted) colours.set(colour, (tinted = tint(sheet, colour)));
    return tinted;
  }

  /** Edges on whole device pixels stay sharp. */
  #snap(position: number): number {
    // At scale 1.5, position 5 is 7.5 device pixels, rounds to 8 and comes back as about 5.33 in
    // the view.
    return Math.round(position * this.scale) / this.scale;
  }
}
