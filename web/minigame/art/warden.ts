/*
 * Draws the boss as SVG strings, built from small helpers and joined so that whatever comes later
 * paints over what came before. He exists in two forms: as separate legs, torso and head, and as a
 * whole body with a moving arm that lacks only the head. Each drawing has an origin, and the named
 * points Torso, Head and Sweat mark where another piece belongs. Moving a shape therefore often
 * means moving a point or an origin with it.
 */
import { circle, line, rect, shape, type Animation, type Drawing, type Point } from './drawing.ts';
import { AMBER, COAT, CORAL, DEEP, NIGHT, PAPER, SEAM, SHADE, SKY, WHITE } from './palette.ts';

// The Warden is the platform's mascot on night duty: a round face with a tail, in a watchman's cap
// and coat, with the house rules under one arm.

const EYE_LEFT = 10;
/**
 * Eyes are 3 wide, so they fill 10 to 12 and 17 to 19, evenly about the face's centre at x 15.
 */
const EYE_RIGHT = 17;
const eye = (x: number, y: number, fill = WHITE) =>
  rect(x, y, 3, 5, fill) + rect(x, y, 1, 1, NIGHT);
/**
 * Starts one pixel left of the eye it replaces and is two wider: for EYE_LEFT it covers 9 to 13.
 */
const lid = (x: number, y: number) => rect(x - 1, y, 5, 1, WHITE);

const SMILE =
  rect(10, 21, 1, 1, WHITE) +
  rect(11, 22, 2, 1, WHITE) +
  rect(13, 23, 4, 1, WHITE) +
  rect(17, 22, 2, 1, WHITE) +
  rect(19, 21, 1, 1, WHITE);
const FLAT = rect(12, 23, 6, 1, WHITE);
const SMIRK = line('M11 23h5l3-2', WHITE, 1);
const GASP = rect(13, 22, 4, 3, WHITE);

/**
 * The face goes between ring and cap, so the cap may cover its top. Features have to stay within
 * the dark disc of radius 9 around (15, 17). The origin is the middle of the lower edge, and Sweat
 * the middle of the upper one.
 */
function head(face: string): Drawing {
  // The tail comes first, so that the discs hide its inner end. Each smaller disc leaves a rim of
  // the one below: 13 against 12 gives an edge of one pixel, 12 against 9 a ring of three.
  const ring =
    line('M24 24l4 4', DEEP, 5) +
    circle(15, 17, 13, DEEP) +
    shape('M2 17a13 13 0 0 1 26 0h-2a11 11 0 0 0-22 0z', SKY) +
    circle(15, 17, 12, SKY) +
    shape('M3 18a12 12 0 0 0 24 0z', DEEP) +
    circle(15, 17, 9, NIGHT);
  const cap =
    shape('M5 7q0-6 10-7q10 1 10 7z', COAT) +
    rect(4, 6, 22, 2, SEAM) +
    rect(2, 8, 26, 2, NIGHT) +
    rect(3, 8, 24, 1, COAT) +
    rect(13, 3, 4, 4, AMBER) +
    rect(14, 4, 2, 2, CORAL);
  return {
    width: 32,
    height: 30,
    svg: ring + face + cap,
    origin: [16, 30],
    points: { Sweat: [16, 0] },
  };
}

const EYES = eye(EYE_LEFT, 14) + eye(EYE_RIGHT, 14);

/**
 * BlueEye alone has two frames, which take turns between the two blues because it loops to frame
 * 0. The others are single frames and leave speed and loop to the defaults in `drawKind`.
 */
export const BossHead: Record<string, Animation> = {
  Default: { frames: [head(EYES + SMILE)] },
  LookLeft: { frames: [head(eye(EYE_LEFT - 2, 14) + eye(EYE_RIGHT - 2, 14) + FLAT)] },
  Wink: { frames: [head(lid(EYE_LEFT, 16) + eye(EYE_RIGHT, 14) + SMIRK)] },
  ClosedEyes: { frames: [head(lid(EYE_LEFT, 17) + lid(EYE_RIGHT, 17) + SMILE)] },
  NoEyes: { frames: [head(FLAT)] },
  BlueEye: {
    frames: [SKY, DEEP].map((blue) =>
      head(eye(EYE_LEFT, 14, blue) + eye(EYE_RIGHT, 14, blue) + SMIRK),
    ),
    speed: 8,
    loopsTo: 0,
  },
  Tired1: {
    frames: [
      head(
        rect(10, 16, 3, 3, WHITE) + rect(17, 16, 3, 3, WHITE) + lid(10, 15) + lid(17, 15) + FLAT,
      ),
    ],
  },
  Tired2: {
    frames: [head(line('M9 16l4 2M21 16l-4 2', WHITE, 1) + GASP)],
  },
};

const glove = (x: number, y: number) => circle(x, y, 3.5, PAPER) + rect(x - 2, y + 1, 4, 1, SHADE);

/**
 * `x` is the middle and `top` the collar. The hem lies at `top + height` and is 30 wide: `coat(27,
 * 3, 22)` ends at y 25, from x 12 to 42. The lower button reaches down to `top + 15`, so a shorter
 * coat would not hold it.
 */
const coat = (x: number, top: number, height: number) =>
  shape(`M${x - 12} ${top + 3}q1-3 5-3h14q4 0 5 3l3 ${height - 3}h-30z`, COAT) +
  rect(x - 1, top + 1, 1, height - 1, SEAM) +
  rect(x + 2, top + 7, 2, 2, AMBER) +
  rect(x + 2, top + 13, 2, 2, AMBER) +
  shape(`M${x - 7} ${top}l7 6l7-6z`, SKY) +
  shape(`M${x - 4} ${top}l4 4l4-4z`, PAPER);

/** The book of house rules, held open. */
const book = (x: number, y: number) =>
  rect(x - 9, y, 18, 10, CORAL) +
  rect(x - 8, y - 1, 7, 10, PAPER) +
  rect(x + 1, y - 1, 7, 10, PAPER) +
  rect(x - 6, y + 2, 4, 1, SHADE) +
  rect(x - 6, y + 4, 4, 1, SHADE) +
  rect(x + 2, y + 2, 4, 1, SHADE) +
  rect(x + 2, y + 4, 4, 1, SHADE);

/**
 * In both poses Head lies 3 pixels below the top of the coat (6 against 3, 5 against 2), so a head
 * placed there by its lower edge overlaps the collar. The dark sleeves of Default are drawn before
 * the coat and the lighter ones after it, which leaves an outline.
 */
export const BossTorso: Record<string, Animation> = {
  Default: {
    frames: [
      {
        width: 54,
        height: 25,
        origin: [27, 25],
        points: { Head: [27, 6] },
        svg:
          line('M17 7q-7 4-3 11l5 2M37 7q7 4 3 11l-5 2', SEAM, 6) +
          coat(27, 3, 22) +
          line('M17 7q-6 4-2 10M37 7q6 4 2 10', COAT, 5) +
          book(27, 14) +
          glove(18, 20) +
          glove(36, 20),
      },
    ],
  },
  Shrug: {
    frames: [
      {
        width: 72,
        height: 24,
        origin: [36, 24],
        points: { Head: [36, 5] },
        svg:
          coat(36, 2, 22) +
          line('M27 6l-11 9l-8-5M45 6l11 9l8-5', COAT, 5) +
          glove(7, 8) +
          glove(65, 8),
      },
    ],
  },
};

const shoe = (x: number, y: number) =>
  rect(x, y, 11, 4, NIGHT) + rect(x, y, 11, 1, SEAM) + rect(x, y + 3, 11, 1, SHADE);

/**
 * Torso has the same x as the origin in both poses, so the upper body stays centred when he sits
 * down. The origin of Sitting is 2 pixels above the lower edge, not on it.
 */
export const BossLegs: Record<string, Animation> = {
  Standing: {
    frames: [
      {
        width: 44,
        height: 23,
        origin: [21, 23],
        points: { Torso: [21, 0] },
        svg:
          shape('M6 0h30l2 9h-34z', COAT) +
          rect(5, 7, 32, 2, SEAM) +
          rect(11, 9, 7, 10, DEEP) +
          rect(24, 9, 7, 10, DEEP) +
          shoe(8, 19) +
          shoe(23, 19),
      },
    ],
  },
  Sitting: {
    frames: [
      {
        width: 52,
        height: 17,
        origin: [25, 15],
        points: { Torso: [25, 1] },
        svg:
          shape('M10 1h30l4 9h-38z', COAT) +
          rect(4, 9, 18, 6, DEEP) +
          rect(28, 9, 18, 6, DEEP) +
          rect(0, 6, 5, 10, NIGHT) +
          rect(46, 6, 5, 10, NIGHT),
      },
    ],
  },
};

/** The whole body with one arm stretched out, the book under the other. */
function body(x: number, top: number, [handX, handY]: Point): string {
  // A hand more than 4 pixels left of the middle uses the left shoulder; otherwise the right one
  // is used. With x 33 and the hand at 6, the shoulder is at 24 and the book at 44. With x 30 and
  // the hand at 48, they are at 39 and 19, so arm and book change sides within HandRight.
  const shoulderX = x + (handX < x - 4 ? -9 : 9);
  const other = x + (handX < x - 4 ? 11 : -11);
  // The stretched arm comes last, to pass in front of coat and book. Its dark line is 7 wide and
  // the coat's 5, which leaves an outline of one pixel on either side.
  return (
    rect(x - 9, top + 30, 7, 9, DEEP) +
    rect(x + 3, top + 30, 7, 9, DEEP) +
    shoe(x - 12, top + 38) +
    shoe(x + 2, top + 38) +
    coat(x, top, 32) +
    line(`M${x - 8} ${top + 6}L${other} ${top + 16}`, SEAM, 4) +
    rect(other - 5, top + 14, 10, 12, CORAL) +
    rect(other - 4, top + 15, 8, 9, PAPER) +
    glove(other, top + 22) +
    line(`M${shoulderX} ${top + 6}L${handX} ${handY}`, SEAM, 7) +
    line(`M${shoulderX} ${top + 6}L${handX} ${handY}`, COAT, 5) +
    line(`M${handX} ${handY}m-2-2l4 4`, AMBER, 3) +
    glove(handX, handY)
  );
}

/**
 * Heads and hands are paired by index, so both lists need the same length. The body follows only
 * the x of the head and sways against the fixed origin; the y moves the head alone. The soles are
 * 42 below `top`, so `height - 42` sets them on the lower edge.
 */
const pose = (
  width: number,
  height: number,
  originX: number,
  heads: readonly Point[],
  hands: readonly Point[],
): Animation => ({
  speed: 15,
  frames: heads.map((Head, index) => ({
    width,
    height,
    origin: [originX, height],
    points: { Head },
    svg: body(Head[0], height - 42, hands[index]!),
  })),
});

/**
 * Stands by itself because HandLeft uses its frames too. The hand sweeps from x 6 to x 87.
 */
const HandRight = pose(
  96,
  48,
  33,
  [
    [33, 6],
    [31, 6],
    [30, 6],
    [36, 6],
    [34, 6],
  ],
  [
    [6, 13],
    [12, 22],
    [48, 26],
    [84, 15],
    [87, 12],
  ],
);

/**
 * HandLeft is HandRight played backwards. `toReversed` returns a new array, so the order of
 * HandRight stays as it is.
 */
export const BossBody: Record<string, Animation> = {
  HandDown: pose(
    64,
    70,
    30,
    [
      [30, 28],
      [30, 27],
      [30, 30],
      [30, 31],
    ],
    [
      [48, 24],
      [50, 14],
      [52, 50],
      [48, 62],
    ],
  ),
  HandUp: pose(
    64,
    70,
    30,
    [
      [30, 30],
      [30, 31],
      [30, 28],
      [30, 27],
      [30, 28],
    ],
    [
      [48, 52],
      [50, 58],
      [52, 24],
      [47, 5],
      [48, 7],
    ],
  ),
  HandRight,
  HandLeft: { ...HandRight, frames: HandRight.frames.toReversed() },
};

/**
 * `x` and `y` are the tip; the drop reaches 2 pixels to each side and 6 down.
 */
const drop = (x: number, y: number) => shape(`M${x} ${y}l2 4a2 2 0 0 1-4 0z`, SKY);
/**
 * Width and origin match the head's width and its Sweat point, so drops are given in the head's
 * own x. The lowest one ends at y 8, just inside the height of 9.
 */
const sweat = (...drops: readonly Point[]): Animation => ({
  frames: [
    { width: 32, height: 9, origin: [16, 0], svg: drops.map(([x, y]) => drop(x, y)).join('') },
  ],
});

/**
 * Each stage keeps the drops of the one before: one, two, then four.
 */
export const BossSweat: Record<string, Animation> = {
  Sweat1: sweat([27, 1]),
  Sweat2: sweat([27, 1], [4, 2]),
  Sweat3: sweat([27, 1], [4, 2], [22, 0], [9, 0]),
};
