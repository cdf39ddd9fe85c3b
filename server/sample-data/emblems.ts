/*
 * Paints the banner and the icon of an event as PNG buffers. Both start from the same scene of
 * sky, stars, glow and hills, coloured by the event's look, and add its emblem; the banner also
 * carries the name. sharp turns the finished drawing's SVG into pixels.
 */
import sharp from 'sharp';
import { Drawing } from '../drawing/drawing.ts';

/** What a jam or an event is recognised by. */
export interface Look {
  readonly sky: readonly string[];
  readonly hills: readonly string[];
  /** SVG shapes around the middle, 100 units wide. */
  readonly emblem: string;
}

interface Painted {
  readonly name: string;
  readonly primaryColor: string;
  readonly look: Look;
}

const render = (drawing: Drawing) => sharp(Buffer.from(drawing.toString())).png().toBuffer();

/**
 * Needs at least one sky colour, as the last one also colours the glow. Each further hill starts
 * 0.12 lower and has two more peaks.
 */
function scene({ look }: Painted, width: number, height: number): Drawing {
  const drawing = new Drawing(width, height, 11).sky(...look.sky).stars(90, 0.5);
  drawing.glow(width / 2, height / 2, height * 0.7, look.sky.at(-1)!, 0.6);
  look.hills.forEach((color, index) =>
    drawing.hills({ top: 0.72 + index * 0.12, rise: 0.09, color, peaks: 7 + index * 2 }),
  );
  return drawing;
}

export function paintBanner(painted: Painted, height = 480): Promise<Buffer> {
  const drawing = scene(painted, 1920, height);
  // Mirrored places, each 230 from its edge. At height 480 the scale is 3.2, so an emblem of 100
  // units is 320 wide.
  for (const x of [230, 1690]) {
    drawing.add(
      `<g transform="translate(${x} ${height * 0.52}) scale(${height / 150})">${painted.look.emblem}</g>`,
    );
  }
  const strokes = [
    { color: painted.primaryColor, width: 4.6 },
    { color: '#fff', width: 1.8 },
  ];
  return render(
    drawing.title([painted.name], { top: 0.27, height: 0.4, inset: 0.23 }, { strokes }),
  );
}

export function paintIcon(painted: Painted): Promise<Buffer> {
  const drawing = scene(painted, 512, 512);
  return render(
    drawing.add(`<g transform="translate(256 256) scale(4)">${painted.look.emblem}</g>`),
  );
}
