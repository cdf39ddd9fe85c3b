import { letterLine, type LetteringStyle } from './lettering.ts';

/** Numbers that look random and are the same on every start. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

interface Hills {
  /** Height of the ridge as a share of the picture's, from the top. */
  readonly top: number;
  /** How far it rises and falls, as a share of the picture's height. */
  readonly rise: number;
  readonly color: string;
  /** Number of peaks; straight lines make mountains, curves make hills. */
  readonly peaks?: number;
  readonly sharp?: boolean;
}

/** A picture in the making, built from back to front out of SVG shapes. */
export class Drawing {
  readonly width: number;
  readonly height: number;
  /** A hundredth of the short side, to size things alike on covers and screenshots. */
  readonly unit: number;
  readonly random: () => number;
  readonly #shapes: string[] = [];
  readonly #paints: string[] = [];

  constructor(width: number, height: number, seed: number) {
    this.width = width;
    this.height = height;
    this.unit = Math.min(width, height) / 100;
    this.random = randomNumbers(seed);
  }

  add(...shapes: string[]): this {
    this.#shapes.push(...shapes);
    return this;
  }

  /** A number between two others. */
  between(low: number, high: number): number {
    return low + this.random() * (high - low);
  }

  repeat(times: number, shape: (index: number) => string): this {
    return this.add(...Array.from({ length: times }, (_, index) => shape(index)));
  }

  /** Paint for `fill` and `stroke` that runs through the colors, downwards unless turned. */
  blend(colors: readonly string[], turn = 0): string {
    return this.#paint(
      'linearGradient',
      `x1="0" y1="0" x2="0" y2="1" gradientTransform="rotate(${turn} .5 .5)"`,
      colors,
    );
  }

  sky(...colors: string[]): this {
    return this.add(`<rect width="100%" height="100%" fill="${this.blend(colors)}"/>`);
  }

  glow(x: number, y: number, radius: number, color: string, strength: number): this {
    const paint = this.#paint('radialGradient', '', [color, color], [strength, 0]);
    return this.add(`<circle cx="${x}" cy="${y}" r="${radius}" fill="${paint}"/>`);
  }

  stars(count: number, bottom = 0.7, color = '#fff'): this {
    return this.repeat(count, () => {
      const size = this.unit * this.between(0.08, 0.32);
      const x = this.random() * this.width;
      const y = this.random() * this.height * bottom;
      return `<circle cx="${x}" cy="${y}" r="${size}" fill="${color}" opacity="${this.between(0.3, 1)}"/>`;
    });
  }

  hills({ top, rise, color, peaks = 6, sharp = false }: Hills): this {
    const { width, height } = this;
    const step = width / peaks;
    const points = Array.from({ length: peaks + 3 }, (_, index) => ({
      x: (index - 1) * step + this.between(-0.2, 0.2) * step,
      y: height * (top + rise * (index % 2 ? this.between(-1, -0.4) : this.between(0.2, 1))),
    }));
    const line = points
      .map(({ x, y }, index) => {
        const before = points[index - 1];
        if (!before) return `M${x} ${y}`;
        const middle = (before.x + x) / 2;
        return sharp ? `L${x} ${y}` : `C${middle} ${before.y} ${middle} ${y} ${x} ${y}`;
      })
      .join('');
    return this.add(`<path d="${line}V${height}H${-step * 2}Z" fill="${color}"/>`);
  }

  /** The game's name, one line for each text, in a box given in shares of the picture. */
  title(
    lines: readonly string[],
    box: { top: number; height: number; inset?: number },
    style: LetteringStyle,
  ): this {
    const inset = (box.inset ?? 0.08) * this.width;
    const height = (box.height * this.height) / lines.length;
    return this.add(
      ...lines.map((line, index) =>
        letterLine(
          line,
          {
            x: inset,
            y: box.top * this.height + index * height,
            width: this.width - 2 * inset,
            height: height * 0.86,
          },
          style,
        ),
      ),
    );
  }

  /** A line on a plate, as games show scores and hints; in units, from the top left corner. */
  label(text: string, x: number, y: number, color: string, plate = '#0b0d1acc'): this {
    const height = 6.5 * this.unit;
    const width = (text.length * 0.58 + 1.4) * height * 0.6;
    const box = { x: x * this.unit, y: y * this.unit, width, height };
    return this.add(
      `<rect x="${box.x}" y="${box.y}" width="${width}" height="${height}" rx="${height / 4}" fill="${plate}"/>`,
      letterLine(
        text,
        { ...box, y: box.y + height * 0.27, height: height * 0.46 },
        { strokes: [{ color, width: 1.6 }] },
      ),
    );
  }

  toString(): string {
    const { width, height } = this;
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"><defs>${this.#paints.join('')}</defs>${this.#shapes.join('')}</svg>`;
  }

  #paint(
    kind: string,
    attributes: string,
    colors: readonly string[],
    strengths: readonly number[] = [],
  ): string {
    const id = `paint${this.#paints.length}`;
    const stops = colors.map(
      (color, index) =>
        `<stop offset="${index / (colors.length - 1)}" stop-color="${color}" stop-opacity="${strengths[index] ?? 1}"/>`,
    );
    this.#paints.push(`<${kind} id="${id}" ${attributes}>${stops.join('')}</${kind}>`);
    return `url(#${id})`;
  }
}
