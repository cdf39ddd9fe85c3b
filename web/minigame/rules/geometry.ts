/** Seconds of game time in one step; the rules know no other. */
export const FRAME_TIME = 1 / 60;

const QUARTER_COS = [1, 0, -1, 0] as const;

/** Cosine of an angle in degrees, exact for quarter turns. */
export function cos(degrees: number): number {
  const quarters = degrees / 90;
  if (!Number.isInteger(quarters)) return Math.cos((degrees * Math.PI) / 180);
  return QUARTER_COS[((quarters % 4) + 4) % 4]!;
}

/** Sine of an angle in degrees; y grows downward, so 90 is down. */
export function sin(degrees: number): number {
  return cos(degrees - 90);
}

/** The direction in degrees, from 0 to 360, that leads from one point to another. */
export function angleTo(x1: number, y1: number, x2: number, y2: number): number {
  const degrees = (Math.atan2(y2 - y1, x2 - x1) * 180) / Math.PI;
  return degrees < 0 ? degrees + 360 : degrees;
}

export function isWithinHalfDegree(angle: number, of: number): boolean {
  const apart = (((angle - of) % 360) + 360) % 360;
  return apart <= 0.5 || apart >= 359.5;
}

export interface Box {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** Whether a square around a centre and a box with its corner at the top left overlap. */
export function squareOverlaps(centreX: number, centreY: number, half: number, box: Box): boolean {
  return (
    centreX + half > box.x &&
    centreX - half < box.x + box.width &&
    centreY + half > box.y &&
    centreY - half < box.y + box.height
  );
}

export function approach(value: number, goal: number, by: number): number {
  return value < goal ? Math.min(value + by, goal) : Math.max(value - by, goal);
}

/** Whether a box has wholly left the screen on the side that it flies toward. */
export function hasLeftScreen({
  direction,
  x,
  y,
  width,
  height,
}: Box & { readonly direction: number }): boolean {
  switch (direction) {
    case 0:
      return x > 640;
    case 1:
      return y > 480;
    case 2:
      return x < -width;
    case 3:
      return y < -height;
    default:
      return false;
  }
}
