/*
 * Holds the ready-made styles that the style guide shows, as plain data without any logic. Each
 * example pairs a label with CSS declarations, so the same object can be applied as a style and
 * printed as text. The two lists go from simple declarations to layered and see-through ones.
 * Labels and picture addresses are worked out once, when the module loads.
 */
import { AppConstants } from '@kernel/environment/app-constants';
import type { CssDeclarations } from '@kernel/records/appearance';

/**
 * Declarations are keyed by CSS property names with hyphens, as users write them, hence the quotes
 * around names such as 'border-radius'.
 */
export interface StyleExample {
  readonly label: string;
  readonly declarations: CssDeclarations;
  /** Shown behind the example, for styles that let something through. */
  readonly backdrop?: string;
}

export const SAMPLE: CssDeclarations = {
  background: 'linear-gradient(20deg, #000, #304e59)',
  color: '#529ebb',
  border: '2px solid #2f4d58',
};

export const BASIC_EXAMPLES: readonly StyleExample[] = [
  {
    label: $localize`:@@info.styleGuide.cottonCandy:Cotton candy`,
    declarations: {
      background: 'linear-gradient(180deg, pink, #cc5b90)',
      color: '#fff',
      border: '2px solid #cc5b90',
      'border-radius': '10px',
      'text-shadow': '0px 0px 5px black',
    },
  },
  {
    label: $localize`:@@info.styleGuide.console:Console_`,
    declarations: {
      background: '#000',
      color: '#fff',
      border: '1px solid #fff',
      'font-family': 'monospace',
    },
  },
  {
    label: $localize`:@@info.styleGuide.ghost:Ghost`,
    declarations: {
      background: 'linear-gradient(#6f6f6f, transparent)',
      color: '#fff',
      'border-radius': '20px 20px 0px 0px',
    },
  },
  {
    label: $localize`:@@info.styleGuide.sea:Sea`,
    declarations: { background: 'radial-gradient(circle at left, #3c849f, #0c5275 50%)' },
  },
];

/**
 * Order matters in several of these. The background shorthand resets background-image and
 * background-clip, so those come after it. Of several gradients the first lies on top: in the gold
 * one it turns transparent at 80% and lets the second through. Screen blending lightens the three
 * fading layers where they meet, so red and lime give yellow. Transparent text with the background
 * clipped to it shows the gradient inside the letters. The blur needs a see-through background to
 * be noticed: the last two digits of #a0a0a026 make it about 15% opaque.
 */
export const ADVANCED_EXAMPLES: readonly StyleExample[] = [
  {
    label: 'Forget about the liberty tint',
    declarations: {
      background: '#614402',
      color: '#ffc400',
      border: '1px solid',
      'background-image': `url(${AppConstants.BUCKET}/media/hologram.png)`,
      'text-shadow': '0px 0px 10px orange',
    },
  },
  {
    label: $localize`:@@info.styleGuide.gold:Gold`,
    declarations: {
      background:
        'radial-gradient(ellipse farthest-corner at right bottom, #fedb37 0%, #fdb931 8%, #9f7928 30%, #8a6e2f 40%, transparent 80%), ' +
        'radial-gradient(ellipse farthest-corner at left top, #ffffff 0%, #ffffac 8%, #d1b464 25%, #5d4a1f 62.5%, #5d4a1f 100%)',
      color: '#000',
      border: '2px solid #685324',
    },
  },
  {
    label: $localize`:@@info.styleGuide.toxic:Toxic`,
    declarations: {
      background: 'radial-gradient(circle at top left, green, #0c310b)',
      color: '#2cff00',
      border: '2px solid #6a6',
      'box-shadow': '0px 0px 30px lime',
    },
  },
  {
    label: 'backdrop filter',
    declarations: {
      background: '#a0a0a026',
      border: '1px solid #393939',
      'box-shadow': 'inset 0px 0px 8px black',
      'backdrop-filter': 'blur(10px)',
    },
    backdrop: `${AppConstants.BUCKET}/media/style-guide-game.webp`,
  },
  {
    label: 'Spectrum',
    declarations: {
      background:
        'linear-gradient(to bottom, red, transparent), linear-gradient(to top left, lime, transparent), linear-gradient(to top right, blue, transparent)',
      color: '#fff',
      'background-blend-mode': 'screen',
    },
  },
  {
    label: $localize`:@@info.styleGuide.neon:I don't know how to name this style but it is pretty cool right?`,
    declarations: {
      background: 'linear-gradient(20deg, red, purple)',
      border: '2px solid #c6003a',
      'box-shadow': '0px 0px 20px red',
      'font-weight': '700',
      'text-transform': 'uppercase',
      color: 'transparent',
      'background-clip': 'text',
      'text-shadow': '3px 3px 1px #f700e85e',
    },
  },
];
