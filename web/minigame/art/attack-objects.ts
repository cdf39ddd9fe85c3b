/*
 * Builds the pictures of bones, platforms, a winged lamp and its beam from SVG fragments, as
 * records that map animation names to frames. Single pictures go through still, which files them
 * under Default; SkullBlaster alone has a second animation, Fire. Nothing is rasterised here: the
 * exports are plain data. The nine-patch margins in kinds.ts are measured on these pictures, so a
 * change of size or border has to be carried over there.
 */
import { circle, line, rect, shape, type Animation, type Drawing } from './drawing.ts';
import { AMBER, BLACK, COAT, CORAL, DEEP, NIGHT, SEAM, SHADE, SKY, WHITE } from './palette.ts';

const still = (drawing: Drawing): Record<string, Animation> => ({
  Default: { frames: [drawing] },
});

/** Two knobs with a notch, six pixels long, as they cap a bone at either end. */
const bone = (width: number, height: number): string =>
  width > height
    ? rect(1, 1, width - 2, height - 2, SHADE) +
      rect(1, 1, width - 2, height - 3, WHITE) +
      rect(0, 0, 2, 2, WHITE) +
      rect(0, height - 2, 2, 2, SHADE) +
      rect(width - 2, 0, 2, 2, WHITE) +
      rect(width - 2, height - 2, 2, 2, SHADE)
    : rect(1, 1, width - 2, height - 2, SHADE) +
      rect(1, 1, width - 3, height - 2, WHITE) +
      rect(0, 0, 2, 2, WHITE) +
      rect(width - 2, 0, 2, 2, SHADE) +
      rect(0, height - 2, 2, 2, WHITE) +
      rect(width - 2, height - 2, 2, 2, SHADE);

/**
 * Sizes are in pixels but the SVG is in dots, so bone gets half of each: 48 by 10 pixels at two
 * per dot make 24 by 5.
 */
export const BoneH = still({ width: 48, height: 10, dot: 2, svg: bone(24, 5) });
export const BoneV = still({ width: 10, height: 48, dot: 2, svg: bone(5, 24) });
export const BoneStabH = still({ width: 48, height: 12, dot: 2, svg: bone(24, 6) });
export const BoneStabV = still({ width: 12, height: 48, dot: 2, svg: bone(6, 24) });

export const BoneStabWarn = still({
  width: 16,
  height: 16,
  dot: 2,
  svg: rect(0, 0, 8, 8, CORAL) + `<path d="M1 1h6v6h-6z" fill="${BLACK}"/>`,
});

export const Platform1 = still({
  width: 61,
  height: 7,
  svg: rect(0, 0, 61, 7, DEEP) + rect(2, 2, 57, 3, COAT),
});
export const Platform2 = still({
  width: 61,
  height: 7,
  svg: rect(0, 0, 61, 7, AMBER) + rect(2, 2, 57, 3, BLACK),
});

/** A searchlight on wings, seen from above; it looks to the right. */
const lamp = (lid: number, glow: string): Drawing => ({
  width: 57,
  height: 44,
  origin: [28, 22],
  svg:
    shape('M0 6l14 6v20l-14 6l6-16z', DEEP) +
    shape('M4 12l10 4v12l-10 4l4-10z', SKY) +
    rect(12, 10, 22, 24, COAT) +
    rect(12, 10, 22, 4, SKY) +
    rect(12, 30, 22, 4, SEAM) +
    circle(22, 17, 3, AMBER) +
    circle(22, 27, 3, AMBER) +
    rect(22, 16, 2, 2, NIGHT) +
    rect(22, 26, 2, 2, NIGHT) +
    shape('M34 8l12-6v40l-12-6z', SHADE) +
    rect(42, 4, 6, 36, glow) +
    shape(`M44 0h13v${20 - lid}l-9 2l-4-8z`, WHITE) +
    shape(`M44 44h13v${lid - 20}l-9-2l-4 8z`, SHADE) +
    line('M36 12v20', SEAM, 2),
});

/**
 * The number given to lamp opens the jaws: the gap at the right edge is 4 + 2 * lid, so 8 pixels
 * at 2 and 32 at 14. Beyond 14 their paths would leave the picture. Fire opens them once, then
 * goes back and forth between frames 3 and 4.
 */
export const SkullBlaster: Record<string, Animation> = {
  Default: { frames: [lamp(2, NIGHT)] },
  Fire: {
    frames: [lamp(5, DEEP), lamp(8, SKY), lamp(11, WHITE), lamp(13, WHITE), lamp(14, SKY)],
    speed: 30,
    loopsTo: 3,
  },
};

const plain = (width: number, height: number, fill = WHITE) =>
  still({ width, height, svg: rect(0, 0, width, height, fill) });

export const BlasterBeam = plain(112, 32);
export const BlasterBeamNeck1 = plain(16, 24);
export const BlasterBeamNeck2 = plain(16, 16);
export const BlasterHit = plain(112, 16);
