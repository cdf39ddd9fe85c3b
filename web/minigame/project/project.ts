/** The game's data as the build writes it and the runtime reads it: `scripts/project.json`. */
export interface Project {
  readonly kinds: Readonly<Record<string, KindData>>;
  readonly fonts: Readonly<Record<string, FontData>>;
  readonly sounds: readonly string[];
  readonly music: string;
}

export interface KindData {
  readonly image: string;
  readonly margins?: readonly [number, number, number, number];
  readonly animations: Readonly<Record<string, AnimationData>>;
}

export interface AnimationData {
  readonly frames: readonly FrameData[];
  /** Frames a second; 0 for a picture that stands still. */
  readonly speed: number;
  /** The frame to go on with after the last; the last one stays without it. */
  readonly loopsTo: number | null;
}

export interface FrameData {
  /** Left edge in the sheet. */
  readonly left: number;
  readonly width: number;
  readonly height: number;
  readonly originX: number;
  readonly originY: number;
  readonly points: Readonly<Record<string, readonly [number, number]>>;
}

export interface FontData {
  readonly image: string;
  readonly characters: string;
  readonly cellWidth: number;
  readonly cellHeight: number;
  readonly columns: number;
  /** From one character to the next, in the order of `characters`. */
  readonly advances: readonly number[];
}
