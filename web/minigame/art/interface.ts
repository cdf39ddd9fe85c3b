/*
 * Draws the controls, gauges, hearts, speech bubble, touch keys, backdrop and menu title as SVG
 * fragments wrapped in Drawing and Animation records. Constants are built once while the module
 * loads, through small helpers that vary a colour, letter or tail; shelves and title build their
 * drawing anew on each call. Text other than HP and KR comes from lettering. Sizes, origins and
 * points count image pixels while the SVG counts dots, so the two differ by the factor dot.
 */
import { circle, line, rect, shape, type Animation, type Drawing } from './drawing.ts';
import { LARGE_SIZE, lettering, textWidth } from './letters.ts';
import {
  AMBER,
  BLACK,
  COAT,
  CORAL,
  DEEP,
  GREEN,
  NIGHT,
  PAPER,
  SEAM,
  SHADE,
  SKY,
  WHITE,
} from './palette.ts';

const still = (drawing: Drawing): Record<string, Animation> => ({
  Default: { frames: [drawing] },
});

const ICONS = {
  FIGHT: line('M12 27l10-12', WHITE, 3) + line('M11 20l7 7', AMBER, 3),
  ACT: shape('M10 16h14v9h-7l-4 4v-4h-3z', WHITE),
  ITEM: rect(11, 18, 12, 10, WHITE) + rect(13, 14, 8, 3, AMBER),
  MERCY: shape('M10 28v-12l7 4l7-4v12z', WHITE) + rect(10, 26, 14, 3, AMBER),
};

/**
 * Both looks share the size and the Heart point. Highlight passes no icon, which frees the place
 * around that point at 16, 21. The word is centred on x = 66: ACT measures 32 with the gap after
 * its last letter, so it starts at 50.
 */
function button(text: keyof typeof ICONS): Record<string, Animation> {
  const draw = (edge: string, fill: string, ink: string, icon: string): Animation => ({
    frames: [
      {
        width: 110,
        height: 42,
        points: { Heart: [16, 21] },
        svg:
          rect(2, 0, 106, 42, edge) +
          rect(0, 2, 110, 38, edge) +
          rect(2, 2, 106, 38, fill) +
          icon +
          lettering(text, 66 - Math.floor(textWidth(text) / 2), 15, ink),
      },
    ],
  });
  return {
    Default: draw(DEEP, BLACK, SKY, ICONS[text]),
    Highlight: draw(AMBER, '#2a1d08', AMBER, ''),
  };
}

export const UIFight = button('FIGHT');
export const UIAct = button('ACT');
export const UIItem = button('ITEM');
export const UIMercy = button('MERCY');

export const HPBackground = still({ width: 16, height: 16, svg: rect(0, 0, 16, 16, '#5b1f2a') });
export const HPBar = still({ width: 16, height: 16, svg: rect(0, 0, 16, 16, AMBER) });
export const KRBar = still({ width: 16, height: 16, svg: rect(0, 0, 16, 16, '#ffe3b8') });

const label = (text: string, origin: readonly [number, number]): Record<string, Animation> =>
  still({ width: 23, height: 10, origin, svg: smallLabel(text) });

/** "HP" and "KR" are too small for the strokes of the typeface. */
function smallLabel(text: string): string {
  // Only these four letters have a shape; any other would put the word undefined into the path.
  const dots: Record<string, string> = {
    H: 'M0 0h2v4h4v-4h2v10h-2v-4h-4v4h-2z',
    P: 'M0 0h8v6h-6v4h-2zM2 2v2h4v-2z',
    K: 'M0 0h2v4h2v-2h2v-2h2v2h-2v2h-2v2h2v2h2v2h-2v-2h-2v-2h-2v4h-2z',
    R: 'M0 0h8v6h-2v2h2v2h-2v-2h-2v-2h-2v4h-2zM2 2v2h4v-2z',
  };
  return [...text]
    .map(
      (letter, index) =>
        `<path transform="translate(${index * 12} 0)" fill-rule="evenodd" d="${dots[letter]}" fill="${WHITE}"/>`,
    )
    .join('');
}

/**
 * HP is anchored at its lower left corner, KR at its lower right.
 */
export const HPLabel = label('HP', [0, 10]);
export const KRLabel = label('KR', [23, 10]);

/**
 * The frame is 5 pixels thick and its inside stays transparent; the nine-patch margins of 5 in
 * kinds.ts rely on that thickness.
 */
export const CombatZone = still({
  width: 20,
  height: 20,
  svg: `<path fill-rule="evenodd" d="M0 0h20v20h-20zM5 5v10h10v-10z" fill="${WHITE}"/>`,
});

const HEART = 'M1 0h2v1h2v-1h2v1h1v3h-1v1h-1v1h-1v1h-1v1h-0v-1h-1v-1h-1v-1h-1v-1h-1v-3h1z';
const HEART_LEFT = 'M1 0h2v1h1v2h-1v1h1v1h-1v1h1v1h-1v-1h-1v-1h-1v-1h-1v-3h1z';

/**
 * In Split the left half is moved down by 2 dots, and the right half is the same path mirrored by
 * x = 8 - x. That makes the picture 4 pixels higher, so the origin goes from 8 to 10 to stay in
 * the centre.
 */
export const PlayerHeart: Record<string, Animation> = {
  Default: {
    frames: [{ width: 16, height: 16, dot: 2, origin: [8, 8], svg: shape(HEART, WHITE) }],
  },
  Split: {
    frames: [
      {
        width: 16,
        height: 20,
        dot: 2,
        origin: [8, 10],
        svg:
          `<g transform="translate(0 2)">${shape(HEART_LEFT, WHITE)}</g>` +
          `<g transform="matrix(-1 0 0 1 8 0)">${shape(HEART_LEFT, WHITE)}</g>`,
      },
    ],
  },
};

const shard = (path: string): Drawing => ({
  width: 16,
  height: 16,
  dot: 2,
  origin: [8, 8],
  svg: shape(path, WHITE),
});
export const HeartShard: Record<string, Animation> = {
  Default: {
    frames: [
      shard('M3 2h2v2h1v2h-2v-1h-1z'),
      shard('M2 3h4v1h-1v1h-3z'),
      shard('M3 2h1v1h2v2h-2v1h-1z'),
      shard('M4 2h1v4h-2v-2h1z'),
    ],
    speed: 15,
    loopsTo: 0,
  },
};

/** The board for FIGHT: the closer to the middle, the better. */
function board(): string {
  let marks = '';
  for (let x = 20; x < 274; x += 22) {
    // Marks shrink with their distance from the middle at 137: at x = 20 the distance is 117, so
    // the mark is 14 + round(3.8) = 18 high, starts at y = 20 and is DEEP.
    const fromMiddle = Math.abs(x - 137);
    const colour = fromMiddle < 40 ? AMBER : fromMiddle < 90 ? SKY : DEEP;
    const height = 14 + Math.round((1 - fromMiddle / 137) * 26);
    marks += rect(x, 29 - Math.floor(height / 2), 2, height, colour);
  }
  // Later pieces cover earlier ones, so the middle strip from 123 to 151 has to come after the
  // marks.
  return (
    rect(2, 0, 270, 58, SHADE) +
    rect(0, 2, 274, 54, SHADE) +
    rect(2, 2, 270, 54, NIGHT) +
    rect(4, 4, 266, 50, SEAM) +
    marks +
    rect(123, 4, 28, 50, '#5c4318') +
    rect(135, 4, 4, 50, AMBER) +
    circle(137, 29, 6, CORAL) +
    circle(137, 29, 3, PAPER)
  );
}
/**
 * The odd height works because rasterise rounds up to 59 dots; the board fills 58 of them, so the
 * last row of pixels stays transparent.
 */
export const Target = still({ width: 548, height: 117, dot: 2, origin: [274, 58], svg: board() });

const BAR = rect(0, 0, 14, 128, BLACK) + rect(2, 2, 10, 124, WHITE);
const DARK_BAR = rect(0, 0, 14, 128, WHITE) + rect(2, 2, 10, 124, BLACK);
export const TargetChoice: Record<string, Animation> = {
  Default: {
    // The first of its two looks stays a little longer than the second.
    frames: [BAR, BAR, BAR, DARK_BAR, DARK_BAR].map((svg) => ({
      width: 14,
      height: 128,
      origin: [7, 64],
      svg,
    })),
    speed: 30,
    loopsTo: 0,
  },
};

const slash = (
  width: number,
  height: number,
  origin: readonly [number, number],
  path: string,
): Drawing => ({ width, height, origin, svg: shape(path, CORAL) });

/**
 * Origins below zero lie outside the picture. As the vertical origin falls from 34 to -48, the
 * stroke moves down past its anchor. Without loopsTo the animation stops at the last of its
 * frames.
 */
export const Strike: Record<string, Animation> = {
  Default: {
    frames: [
      slash(4, 6, [-4, 34], 'M2 0h2v6h-4v-4z'),
      slash(4, 22, [-2, 30], 'M2 0h2v12l-2 10h-2v-8z'),
      slash(6, 42, [0, 18], 'M4 0h2v16l-4 26h-2v-12z'),
      slash(8, 64, [0, 10], 'M6 0h2v24l-6 40h-2v-16z'),
      slash(14, 32, [0, -24], 'M12 0h2v10l-10 22h-4v-8z'),
      slash(14, 12, [-2, -48], 'M10 0h4v2l-10 10h-4v-4z'),
    ],
    speed: 10,
  },
};

const bubble = (tail: string): Animation => ({
  frames: [
    {
      width: 237,
      height: 104,
      svg:
        rect(26, 0, 205, 104, PAPER) +
        rect(22, 4, 213, 96, PAPER) +
        rect(20, 8, 217, 88, PAPER) +
        rect(26, 100, 205, 4, SHADE) +
        tail,
    },
  ],
});
/**
 * Both looks have the same size, so the body stays in place when the tail goes.
 */
export const SpeechBubble: Record<string, Animation> = {
  Default: bubble(shape('M0 56l22-12v18z', PAPER)),
  NoEffects: bubble(''),
};

export const TouchDPad = still({
  width: 48,
  height: 48,
  origin: [24, 24],
  svg:
    shape('M16 0h16v16h16v16h-16v16h-16v-16h-16v-16h16z', SKY) +
    shape('M18 2h12v16h16v12h-16v16h-12v-16h-16v-12h16z', COAT) +
    shape('M24 4l4 6h-8zM24 44l4-6h-8zM4 24l6-4v8zM44 24l-6-4v8z', WHITE),
});

/**
 * A disc of radius 21 on one of 24 leaves a ring of 3 pixels; when pressed, both have the same
 * colour and the ring disappears. The fixed 20, 18 centres a letter 8 wide and 12 high, as A and B
 * are.
 */
function touchButton(letter: string, colour: string): Record<string, Animation> {
  const draw = (fill: string, ink: string): Animation => ({
    frames: [
      {
        width: 48,
        height: 48,
        origin: [24, 24],
        svg: circle(24, 24, 24, colour) + circle(24, 24, 21, fill) + lettering(letter, 20, 18, ink),
      },
    ],
  });
  return { Default: draw(COAT, WHITE), Pressed: draw(colour, NIGHT) };
}
export const TouchA = touchButton('A', GREEN);
export const TouchB = touchButton('B', CORAL);

/** Shelves full of sleeping games, behind the Warden. */
export function shelves(): Drawing {
  const colours = ['#0b1722', '#0e1d2b', '#101f33', '#0b1a2a', '#14202c'];
  let svg = rect(0, 0, 320, 120, BLACK);
  // The fixed seed gives the same shelves on every call. Each draw also sets the next, so one draw
  // more or less changes what follows. The first turns 7 into 1282168116, about 0.597 of the
  // range, so random(5) gives 2 and the first book is 6 wide.
  let seed = 7;
  const random = (below: number): number => {
    seed = (seed * 1103515245 + 12345) & 0x7fffffff;
    return Math.floor((seed / 0x7fffffff) * below);
  };
  for (const floor of [34, 72, 110]) {
    for (let x = 6; x < 312;) {
      const width = 4 + random(5);
      const height = 16 + random(13);
      // A hall in the middle keeps the view to the Warden quiet.
      const isHall = x + width > 108 && x < 212;
      // In the hall, && stops before random(9) is drawn, so moving the hall changes the books
      // after it too. Elsewhere a 0 leaves a gap.
      if (!isHall && random(9) > 0) {
        svg += rect(x, floor - height, width, height, colours[random(colours.length)]!);
        if (random(6) === 0) svg += rect(x + 1, floor - height + 3, width - 2, 2, '#1d3550');
      }
      x += width + 1;
    }
    svg += rect(4, floor, 104, 2, '#0f2233') + rect(212, floor, 104, 2, '#0f2233');
  }
  return { width: 640, height: 240, dot: 2, svg };
}

/** The title of the main menu. */
export function title(): Drawing {
  const size = LARGE_SIZE;
  const first = textWidth('THE NIGHT', size);
  const second = textWidth('WARDEN', size);
  const draw = (x: number, y: number, one: string, two: string) =>
    lettering('THE NIGHT', x + (260 - first) / 2, y, one, size) +
    lettering('WARDEN', x + (260 - second) / 2, y + 38, two, size);
  // The shadow is painted first, so that the letters, 2 to the left and 4 higher, lie on top of
  // it.
  return {
    width: 264,
    height: 76,
    svg: draw(2, 5, SEAM, SEAM) + draw(0, 1, SKY, AMBER),
  };
}
