/*
 * Gives each fixed icon a class of its own, made of an attribute selector and a static string of
 * SVG shapes. The drawing happens in IconDirective: its effect asks icon() for the shape, which by
 * default is read from the class itself, and moves the parsed shapes into the host svg. The same
 * class can therefore stand in a template as an attribute or be passed as a value to
 * LucideDynamicIcon. Coordinates count from the top left of the 24 by 24 view box, and size,
 * stroke width and title are inputs of the base class.
 */
import { Directive } from '@angular/core';
import { IconDirective } from './icon.directive';

// Drawings of the Lucide project (https://lucide.dev): copyright Lucide Icons and Contributors, ISC
// licence. Its own components bring a template for each icon, half a megabyte in all, so here an
// icon is only its shapes. A new one: copy what stands inside the svg on its page there.
//
// These come with every page. What only tools show, those of developers, hosts and staff, the
// settings or the launcher's library, stands in tool-icons.ts.

@Directive({ selector: 'svg[lucideApple]' })
export class LucideApple extends IconDirective {
  /**
   * Must be static and named shape: IconDirective reads it from this.constructor, so a field of
   * the instance would not be found. The string is parsed as markup inside an svg, so each tag in
   * it has to be closed.
   */
  static readonly shape =
    '<path d="M12 6.528V3a1 1 0 0 1 1-1h0"/><path d="M18.237 21A15 15 0 0 0 22 11a6 6 0 0 0-10-4.472A6 6 0 0 0 2 11a15.1 15.1 0 0 0 3.763 10 3 3 0 0 0 3.648.648 5.5 5.5 0 0 1 5.178 0A3 3 0 0 0 18.237 21"/>';
}

@Directive({ selector: 'svg[lucideArrowDown]' })
export class LucideArrowDown extends IconDirective {
  /**
   * Capital letters take absolute coordinates and small ones relative steps, but an m that opens a
   * path counts as absolute. The head runs from 19, 12 to 12, 19 and on to 5, 12, so its tip meets
   * the end of the shaft, 5 + 14 = 19.
   */
  static readonly shape = '<path d="M12 5v14"/><path d="m19 12-7 7-7-7"/>';
}

@Directive({ selector: 'svg[lucideArrowDownWideNarrow]' })
export class LucideArrowDownWideNarrow extends IconDirective {
  /**
   * The bars start at x 11 and shrink downwards, with lengths 10, 7 and 4. The arrow keeps to x 3
   * to 11 beside them.
   */
  static readonly shape =
    '<path d="m3 16 4 4 4-4"/><path d="M7 20V4"/><path d="M11 4h10"/><path d="M11 8h7"/><path d="M11 12h4"/>';
}

@Directive({ selector: 'svg[lucideArrowLeft]' })
export class LucideArrowLeft extends IconDirective {
  /**
   * H5 is absolute and ends the shaft at x 5, where the head has its tip; h5 would draw to the
   * right instead.
   */
  static readonly shape = '<path d="m12 19-7-7 7-7"/><path d="M19 12H5"/>';
}

@Directive({ selector: 'svg[lucideArrowRight]' })
export class LucideArrowRight extends IconDirective {
  /**
   * Here the shaft uses a relative h14, from x 5 to 19, which is again the tip of the head.
   */
  static readonly shape = '<path d="M5 12h14"/><path d="m12 5 7 7-7 7"/>';
}

@Directive({ selector: 'svg[lucideArrowUp]' })
export class LucideArrowUp extends IconDirective {
  static readonly shape = '<path d="m5 12 7-7 7 7"/><path d="M12 19V5"/>';
}

@Directive({ selector: 'svg[lucideArrowUpNarrowWide]' })
export class LucideArrowUpNarrowWide extends IconDirective {
  /**
   * The counterpart of LucideArrowDownWideNarrow: the head sits at the top, and the bars grow
   * downwards, 4, 7 and 10 long.
   */
  static readonly shape =
    '<path d="m3 8 4-4 4 4"/><path d="M7 4v16"/><path d="M11 12h4"/><path d="M11 16h7"/><path d="M11 20h10"/>';
}

@Directive({ selector: 'svg[lucideAtSign]' })
export class LucideAtSign extends IconDirective {
  /**
   * The tail leaves the inner circle's right edge at x 16 and ends in an arc of radius 10. Its
   * large-arc flag, the 1 after the rotation, sends it the long way round to 18, 20; with 0 it
   * would take the short way.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="4"/><path d="M16 8v5a3 3 0 0 0 6 0v-1a10 10 0 1 0-4 8"/>';
}

@Directive({ selector: 'svg[lucideCheck]' })
export class LucideCheck extends IconDirective {
  /**
   * Pairs after M are further line ends, so this runs from 20, 6 to 9, 17 and then 5 left and 5 up
   * to 4, 12. The icon spec looks for the text "M20 6 9 17", so writing the same line in another
   * way fails it.
   */
  static readonly shape = '<path d="M20 6 9 17l-5-5"/>';
}

@Directive({ selector: 'svg[lucideChevronDown]' })
export class LucideChevronDown extends IconDirective {
  /**
   * Goes from 6, 9 down to 12, 15 and up to 18, 9. The four single chevrons have this size, 12 by
   * 6, and differ in direction.
   */
  static readonly shape = '<path d="m6 9 6 6 6-6"/>';
}

@Directive({ selector: 'svg[lucideChevronLeft]' })
export class LucideChevronLeft extends IconDirective {
  static readonly shape = '<path d="m15 18-6-6 6-6"/>';
}

@Directive({ selector: 'svg[lucideChevronRight]' })
export class LucideChevronRight extends IconDirective {
  static readonly shape = '<path d="m9 18 6-6-6-6"/>';
}

@Directive({ selector: 'svg[lucideChevronUp]' })
export class LucideChevronUp extends IconDirective {
  static readonly shape = '<path d="m18 15-6-6-6 6"/>';
}

@Directive({ selector: 'svg[lucideChevronsDown]' })
export class LucideChevronsDown extends IconDirective {
  /**
   * One chevron drawn twice, the second starting 7 lower, at y 13 after y 6. The other double
   * chevrons use the same distance of 7.
   */
  static readonly shape = '<path d="m7 6 5 5 5-5"/><path d="m7 13 5 5 5-5"/>';
}

@Directive({ selector: 'svg[lucideChevronsLeft]' })
export class LucideChevronsLeft extends IconDirective {
  static readonly shape = '<path d="m11 17-5-5 5-5"/><path d="m18 17-5-5 5-5"/>';
}

@Directive({ selector: 'svg[lucideChevronsRight]' })
export class LucideChevronsRight extends IconDirective {
  static readonly shape = '<path d="m6 17 5-5-5-5"/><path d="m13 17 5-5-5-5"/>';
}

@Directive({ selector: 'svg[lucideChevronsUp]' })
export class LucideChevronsUp extends IconDirective {
  static readonly shape = '<path d="m17 11-5-5-5 5"/><path d="m17 18-5-5-5 5"/>';
}

@Directive({ selector: 'svg[lucideCircleCheck]' })
export class LucideCircleCheck extends IconDirective {
  /**
   * The circle spans 2 to 22, and a stroke of 2 adds 1 on each side, so it fits the box. From a
   * stroke width above 4 it would reach past the edge.
   */
  static readonly shape = '<circle cx="12" cy="12" r="10"/><path d="m16 9-5.5 5.5L8 12"/>';
}

@Directive({ selector: 'svg[lucideCirclePlay]' })
export class LucideCirclePlay extends IconDirective {
  /**
   * The z closes the triangle back to its start at 9, 9.003; without it the left side would be
   * missing.
   */
  static readonly shape =
    '<path d="M9 9.003a1 1 0 0 1 1.517-.859l4.997 2.997a1 1 0 0 1 0 1.718l-4.997 2.997A1 1 0 0 1 9 14.996z"/><circle cx="12" cy="12" r="10"/>';
}

@Directive({ selector: 'svg[lucideCircleX]' })
export class LucideCircleX extends IconDirective {
  /**
   * The cross spans 9 to 15, half the width of LucideX, which leaves room for the circle.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="10"/><path d="m15 9-6 6"/><path d="m9 9 6 6"/>';
}

@Directive({ selector: 'svg[lucideClock]' })
export class LucideClock extends IconDirective {
  /**
   * Both hands are one path that turns at the centre: up from 12, 6 to 12, 12, then on to 16, 14.
   * Split in two, they would lose the joined corner.
   */
  static readonly shape = '<circle cx="12" cy="12" r="10"/><path d="M12 6v6l4 2"/>';
}

@Directive({ selector: 'svg[lucideCompass]' })
export class LucideCompass extends IconDirective {
  /**
   * The needle's ends, 16.24, 7.76 and 7.76, 16.24, mirror each other through the centre, since
   * 16.24 + 7.76 = 24.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="10"/><path d="m16.24 7.76-1.804 5.411a2 2 0 0 1-1.265 1.265L7.76 16.24l1.804-5.411a2 2 0 0 1 1.265-1.265z"/>';
}

@Directive({ selector: 'svg[lucideCopy]' })
export class LucideCopy extends IconDirective {
  /**
   * The rear sheet is left open where the front one covers it, so it looks hidden without any
   * fill.
   */
  static readonly shape =
    '<rect width="14" height="14" x="8" y="8" rx="2" ry="2"/><path d="M4 16c-1.1 0-2-.9-2-2V4c0-1.1.9-2 2-2h10c1.1 0 2 .9 2 2"/>';
}

@Directive({ selector: 'svg[lucideCrown]' })
export class LucideCrown extends IconDirective {
  static readonly shape =
    '<path d="M11.562 3.266a.5.5 0 0 1 .876 0L15.39 8.87a1 1 0 0 0 1.516.294L21.183 5.5a.5.5 0 0 1 .798.519l-2.834 10.246a1 1 0 0 1-.956.734H5.81a1 1 0 0 1-.957-.734L2.02 6.02a.5.5 0 0 1 .798-.519l4.276 3.664a1 1 0 0 0 1.516-.294z"/><path d="M5 21h14"/>';
}

@Directive({ selector: 'svg[lucideDownload]' })
export class LucideDownload extends IconDirective {
  /**
   * The tray is the same path as in LucideUpload; only the arrow differs. A change to one tray
   * needs the same change in the other.
   */
  static readonly shape =
    '<path d="M12 15V3"/><path d="M21 15v4a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2v-4"/><path d="m7 10 5 5 5-5"/>';
}

@Directive({ selector: 'svg[lucideEllipsis]' })
export class LucideEllipsis extends IconDirective {
  /**
   * The dots stand 7 apart, at x 5, 12 and 19. Radius 1 and half of a stroke of 2 make each one 4
   * wide.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="1"/><circle cx="19" cy="12" r="1"/><circle cx="5" cy="12" r="1"/>';
}

@Directive({ selector: 'svg[lucideExternalLink]' })
export class LucideExternalLink extends IconDirective {
  /**
   * The box stops at 18, 13 and 11, 6, which leaves its top right corner open for the arrow to 21,
   * 3.
   */
  static readonly shape =
    '<path d="M15 3h6v6"/><path d="M10 14 21 3"/><path d="M18 13v6a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2h6"/>';
}

@Directive({ selector: 'svg[lucideEye]' })
export class LucideEye extends IconDirective {
  static readonly shape =
    '<path d="M2.062 12.348a1 1 0 0 1 0-.696 10.75 10.75 0 0 1 19.876 0 1 1 0 0 1 0 .696 10.75 10.75 0 0 1-19.876 0"/><circle cx="12" cy="12" r="3"/>';
}

@Directive({ selector: 'svg[lucideEyeOff]' })
export class LucideEyeOff extends IconDirective {
  /**
   * Not LucideEye with a line on top: the outline is cut into pieces around the stroke. Pairs
   * after a small m are relative, so "m2 2 20 20" ends at 22, 22.
   */
  static readonly shape =
    '<path d="M10.733 5.076a10.744 10.744 0 0 1 11.205 6.575 1 1 0 0 1 0 .696 10.747 10.747 0 0 1-1.444 2.49"/><path d="M14.084 14.158a3 3 0 0 1-4.242-4.242"/><path d="M17.479 17.499a10.75 10.75 0 0 1-15.417-5.151 1 1 0 0 1 0-.696 10.75 10.75 0 0 1 4.446-5.143"/><path d="m2 2 20 20"/>';
}

@Directive({ selector: 'svg[lucideFlag]' })
export class LucideFlag extends IconDirective {
  static readonly shape =
    '<path d="M4 22V4a1 1 0 0 1 .4-.8A6 6 0 0 1 8 2c3 0 5 2 7.333 2q2 0 3.067-.8A1 1 0 0 1 20 4v10a1 1 0 0 1-.4.8A6 6 0 0 1 16 16c-3 0-5-2-8-2a6 6 0 0 0-4 1.528"/>';
}

@Directive({ selector: 'svg[lucideFrown]' })
export class LucideFrown extends IconDirective {
  /**
   * Arc flags are single digits and need no space after them, so "016" reads as 0, 1 and 6. The
   * second flag, 1, bends the mouth upwards in the middle; with 0 it would smile.
   */
  static readonly shape =
    '<path d="M15 10V9"/><path d="M9 10V9"/><path d="M9 16a5 5 0 016 0"/><circle cx="12" cy="12" r="10"/>';
}

@Directive({ selector: 'svg[lucideGamepad2]' })
export class LucideGamepad2 extends IconDirective {
  static readonly shape =
    '<line x1="6" x2="10" y1="11" y2="11"/><line x1="8" x2="8" y1="9" y2="13"/><line x1="15" x2="15.01" y1="12" y2="12"/><line x1="18" x2="18.01" y1="10" y2="10"/><path d="M17.32 5H6.68a4 4 0 0 0-3.978 3.59c-.006.052-.01.101-.017.152C2.604 9.416 2 14.456 2 16a3 3 0 0 0 3 3c1 0 1.5-.5 2-1l1.414-1.414A2 2 0 0 1 9.828 16h4.344a2 2 0 0 1 1.414.586L17 18c.5.5 1 1 2 1a3 3 0 0 0 3-3c0-1.545-.604-6.584-.685-7.258-.007-.05-.011-.1-.017-.151A4 4 0 0 0 17.32 5z"/>';
}

@Directive({ selector: 'svg[lucideGavel]' })
export class LucideGavel extends IconDirective {
  static readonly shape =
    '<path d="m14 13-8.381 8.38a1 1 0 0 1-3.001-3l8.384-8.381"/><path d="m16 16 6-6"/><path d="m21.5 10.5-8-8"/><path d="m8 8 6-6"/><path d="m8.5 7.5 8 8"/>';
}

@Directive({ selector: 'svg[lucideGlobe]' })
export class LucideGlobe extends IconDirective {
  /**
   * The second arc has no letter of its own and repeats the a before it. It runs back upwards with
   * the same sweep, so it bulges to the other side and completes the meridian.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="10"/><path d="M12 2a14.5 14.5 0 0 0 0 20 14.5 14.5 0 0 0 0-20"/><path d="M2 12h20"/>';
}

@Directive({ selector: 'svg[lucideGraduationCap]' })
export class LucideGraduationCap extends IconDirective {
  static readonly shape =
    '<path d="M21.42 10.922a1 1 0 0 0-.019-1.838L12.83 5.18a2 2 0 0 0-1.66 0L2.6 9.08a1 1 0 0 0 0 1.832l8.57 3.908a2 2 0 0 0 1.66 0z"/><path d="M22 10v6"/><path d="M6 12.5V16a6 3 0 0 0 12 0v-3.5"/>';
}

@Directive({ selector: 'svg[lucideGrid2x2]' })
export class LucideGrid2x2 extends IconDirective {
  /**
   * The lines run from 3 to 21, exactly the edges of the frame.
   */
  static readonly shape =
    '<path d="M12 3v18"/><path d="M3 12h18"/><rect x="3" y="3" width="18" height="18" rx="2"/>';
}

@Directive({ selector: 'svg[lucideHourglass]' })
export class LucideHourglass extends IconDirective {
  /**
   * Each half has its corner at 12, 12, where the two bulbs meet.
   */
  static readonly shape =
    '<path d="M5 22h14"/><path d="M5 2h14"/><path d="M17 22v-4.172a2 2 0 0 0-.586-1.414L12 12l-4.414 4.414A2 2 0 0 0 7 17.828V22"/><path d="M7 2v4.172a2 2 0 0 0 .586 1.414L12 12l4.414-4.414A2 2 0 0 0 17 6.172V2"/>';
}

@Directive({ selector: 'svg[lucideHouse]' })
export class LucideHouse extends IconDirective {
  /**
   * The door is open at the bottom and ends at y 21, on the floor line of the house.
   */
  static readonly shape =
    '<path d="M15 21v-8a1 1 0 0 0-1-1h-4a1 1 0 0 0-1 1v8"/><path d="M3 10a2 2 0 0 1 .709-1.528l7-6a2 2 0 0 1 2.582 0l7 6A2 2 0 0 1 21 10v9a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z"/>';
}

@Directive({ selector: 'svg[lucideImage]' })
export class LucideImage extends IconDirective {
  static readonly shape =
    '<rect width="18" height="18" x="3" y="3" rx="2" ry="2"/><circle cx="9" cy="9" r="2"/><path d="m21 15-3.086-3.086a2 2 0 0 0-2.828 0L6 21"/>';
}

@Directive({ selector: 'svg[lucideInfo]' })
export class LucideInfo extends IconDirective {
  /**
   * A stem above y 16 and a dot at y 8 that is 0.01 long. LucideOctagonAlert has them the other
   * way round, with the dot at y 16.
   */
  static readonly shape =
    '<circle cx="12" cy="12" r="10"/><path d="M12 16v-4"/><path d="M12 8h.01"/>';
}

@Directive({ selector: 'svg[lucideLink]' })
export class LucideLink extends IconDirective {
  /**
   * The second half is the first one turned by 180 degrees, give or take a hundredth: 10, 13
   * becomes 14, 11. "7.54.54" is two numbers, as a second point starts a new one.
   */
  static readonly shape =
    '<path d="M10 13a5 5 0 0 0 7.54.54l3-3a5 5 0 0 0-7.07-7.07l-1.72 1.71"/><path d="M14 11a5 5 0 0 0-7.54-.54l-3 3a5 5 0 0 0 7.07 7.07l1.71-1.71"/>';
}

@Directive({ selector: 'svg[lucideMail]' })
export class LucideMail extends IconDirective {
  static readonly shape =
    '<path d="m22 7-8.991 5.727a2 2 0 0 1-2.009 0L2 7"/><rect x="2" y="4" width="20" height="16" rx="2"/>';
}

@Directive({ selector: 'svg[lucideMailOpen]' })
export class LucideMailOpen extends IconDirective {
  static readonly shape =
    '<path d="M21.2 8.4c.5.38.8.97.8 1.6v10a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V10a2 2 0 0 1 .8-1.6l8-6a2 2 0 0 1 2.4 0l8 6Z"/><path d="m22 10-8.97 5.7a1.94 1.94 0 0 1-2.06 0L2 10"/>';
}

@Directive({ selector: 'svg[lucideMaximize]' })
export class LucideMaximize extends IconDirective {
  static readonly shape =
    '<path d="M8 3H5a2 2 0 0 0-2 2v3"/><path d="M21 8V5a2 2 0 0 0-2-2h-3"/><path d="M3 16v3a2 2 0 0 0 2 2h3"/><path d="M16 21h3a2 2 0 0 0 2-2v-3"/>';
}

@Directive({ selector: 'svg[lucideMenu]' })
export class LucideMenu extends IconDirective {
  /**
   * Bars at y 5, 12 and 19, so the middle one lies on the centre line.
   */
  static readonly shape = '<path d="M4 5h16"/><path d="M4 12h16"/><path d="M4 19h16"/>';
}

@Directive({ selector: 'svg[lucideMinus]' })
export class LucideMinus extends IconDirective {
  /**
   * The same bar as in LucidePlus, so nothing shifts when one icon takes the place of the other.
   */
  static readonly shape = '<path d="M5 12h14"/>';
}

@Directive({ selector: 'svg[lucideMonitor]' })
export class LucideMonitor extends IconDirective {
  static readonly shape =
    '<rect width="20" height="14" x="2" y="3" rx="2"/><line x1="8" x2="16" y1="21" y2="21"/><line x1="12" x2="12" y1="17" y2="21"/>';
}

@Directive({ selector: 'svg[lucideNewspaper]' })
export class LucideNewspaper extends IconDirective {
  /**
   * The picture and both text lines share their left edge, x 10: the lines are drawn leftwards, 15
   * - 5 and 18 - 8.
   */
  static readonly shape =
    '<path d="M15 18h-5"/><path d="M18 14h-8"/><path d="M4 22h16a2 2 0 0 0 2-2V4a2 2 0 0 0-2-2H8a2 2 0 0 0-2 2v16a2 2 0 0 1-4 0v-9a2 2 0 0 1 2-2h2"/><rect width="8" height="4" x="10" y="6" rx="1"/>';
}

@Directive({ selector: 'svg[lucideOctagonAlert]' })
export class LucideOctagonAlert extends IconDirective {
  static readonly shape =
    '<path d="M12 16h.01"/><path d="M12 8v4"/><path d="M15.312 2a2 2 0 0 1 1.414.586l4.688 4.688A2 2 0 0 1 22 8.688v6.624a2 2 0 0 1-.586 1.414l-4.688 4.688a2 2 0 0 1-1.414.586H8.688a2 2 0 0 1-1.414-.586l-4.688-4.688A2 2 0 0 1 2 15.312V8.688a2 2 0 0 1 .586-1.414l4.688-4.688A2 2 0 0 1 8.688 2z"/>';
}

@Directive({ selector: 'svg[lucidePalette]' })
export class LucidePalette extends IconDirective {
  /**
   * The dabs of paint carry a fill of their own, so they are solid in the text colour whatever
   * fill the svg passes down.
   */
  static readonly shape =
    '<path d="M12 22a1 1 0 0 1 0-20 10 9 0 0 1 10 9 5 5 0 0 1-5 5h-2.25a1.75 1.75 0 0 0-1.4 2.8l.3.4a1.75 1.75 0 0 1-1.4 2.8z"/><circle cx="13.5" cy="6.5" r=".5" fill="currentColor"/><circle cx="17.5" cy="10.5" r=".5" fill="currentColor"/><circle cx="6.5" cy="12.5" r=".5" fill="currentColor"/><circle cx="8.5" cy="7.5" r=".5" fill="currentColor"/>';
}

@Directive({ selector: 'svg[lucidePause]' })
export class LucidePause extends IconDirective {
  /**
   * Bars at 5 to 10 and 14 to 19 leave 5 free on either side, so the icon is centred.
   */
  static readonly shape =
    '<rect x="14" y="3" width="5" height="18" rx="1"/><rect x="5" y="3" width="5" height="18" rx="1"/>';
}

@Directive({ selector: 'svg[lucidePencil]' })
export class LucidePencil extends IconDirective {
  static readonly shape =
    '<path d="M21.174 6.812a1 1 0 0 0-3.986-3.987L3.842 16.174a2 2 0 0 0-.5.83l-1.321 4.352a.5.5 0 0 0 .623.622l4.353-1.32a2 2 0 0 0 .83-.497z"/><path d="m15 5 4 4"/>';
}

@Directive({ selector: 'svg[lucidePlay]' })
export class LucidePlay extends IconDirective {
  static readonly shape =
    '<path d="M5 5a2 2 0 0 1 3.008-1.728l11.997 6.998a2 2 0 0 1 .003 3.458l-12 7A2 2 0 0 1 5 19z"/>';
}

@Directive({ selector: 'svg[lucidePlus]' })
export class LucidePlus extends IconDirective {
  static readonly shape = '<path d="M5 12h14"/><path d="M12 5v14"/>';
}

@Directive({ selector: 'svg[lucideRefreshCw]' })
export class LucideRefreshCw extends IconDirective {
  /**
   * Two half turns, each ending in the corner of its arrow, at 21, 8 and 3, 16. The second is the
   * first turned by 180 degrees.
   */
  static readonly shape =
    '<path d="M3 12a9 9 0 0 1 9-9 9.75 9.75 0 0 1 6.74 2.74L21 8"/><path d="M21 3v5h-5"/><path d="M21 12a9 9 0 0 1-9 9 9.75 9.75 0 0 1-6.74-2.74L3 16"/><path d="M8 16H3v5"/>';
}

@Directive({ selector: 'svg[lucideReply]' })
export class LucideReply extends IconDirective {
  static readonly shape = '<path d="M20 18v-2a4 4 0 0 0-4-4H4"/><path d="m9 17-5-5 5-5"/>';
}

@Directive({ selector: 'svg[lucideRocket]' })
export class LucideRocket extends IconDirective {
  static readonly shape =
    '<path d="M12 15v5s3.03-.55 4-2c1.08-1.62 0-5 0-5"/><path d="M4.5 16.5c-1.5 1.26-2 5-2 5s3.74-.5 5-2c.71-.84.7-2.13-.09-2.91a2.18 2.18 0 0 0-2.91-.09"/><path d="M9 12a22 22 0 0 1 2-3.95A12.88 12.88 0 0 1 22 2c0 2.72-.78 7.5-6 11a22.4 22.4 0 0 1-4 2z"/><path d="M9 12H4s.55-3.03 2-4c1.62-1.08 5 .05 5 .05"/>';
}

@Directive({ selector: 'svg[lucideRotateCcw]' })
export class LucideRotateCcw extends IconDirective {
  /**
   * The large-arc flag makes the first arc three quarters of a circle, from 3, 12 round to 12, 3.
   * The rest leads to 3, 8, the corner of the arrow.
   */
  static readonly shape =
    '<path d="M3 12a9 9 0 1 0 9-9 9.75 9.75 0 0 0-6.74 2.74L3 8"/><path d="M3 3v5h5"/>';
}

@Directive({ selector: 'svg[lucideSearch]' })
export class LucideSearch extends IconDirective {
  /**
   * The handle ends at 16.66, on the rim of the lens: along the diagonal the rim lies at 11 + 8 ×
   * 0.707 = 16.66. A lens of another radius needs another handle.
   */
  static readonly shape = '<path d="m21 21-4.34-4.34"/><circle cx="11" cy="11" r="8"/>';
}

@Directive({ selector: 'svg[lucideSettings]' })
export class LucideSettings extends IconDirective {
  static readonly shape =
    '<path d="M9.671 4.136a2.34 2.34 0 0 1 4.659 0 2.34 2.34 0 0 0 3.319 1.915 2.34 2.34 0 0 1 2.33 4.033 2.34 2.34 0 0 0 0 3.831 2.34 2.34 0 0 1-2.33 4.033 2.34 2.34 0 0 0-3.319 1.915 2.34 2.34 0 0 1-4.659 0 2.34 2.34 0 0 0-3.32-1.915 2.34 2.34 0 0 1-2.33-4.033 2.34 2.34 0 0 0 0-3.831A2.34 2.34 0 0 1 6.35 6.051a2.34 2.34 0 0 0 3.319-1.915"/><circle cx="12" cy="12" r="3"/>';
}

@Directive({ selector: 'svg[lucideShare2]' })
export class LucideShare2 extends IconDirective {
  /**
   * The lines stop at the rims of the circles, not at their centres, so moving a circle means
   * working out its line ends again.
   */
  static readonly shape =
    '<circle cx="18" cy="5" r="3"/><circle cx="6" cy="12" r="3"/><circle cx="18" cy="19" r="3"/><line x1="8.59" x2="15.42" y1="13.51" y2="17.49"/><line x1="15.41" x2="8.59" y1="6.51" y2="10.49"/>';
}

@Directive({ selector: 'svg[lucideShield]' })
export class LucideShield extends IconDirective {
  /**
   * LucideShieldCheck and LucideShieldUser repeat this outline letter for letter, so a change here
   * belongs in all three.
   */
  static readonly shape =
    '<path d="M20 13c0 5-3.5 7.5-7.66 8.95a1 1 0 0 1-.67-.01C7.5 20.5 4 18 4 13V6a1 1 0 0 1 1-1c2 0 4.5-1.2 6.24-2.72a1.17 1.17 0 0 1 1.52 0C14.51 3.81 17 5 19 5a1 1 0 0 1 1 1z"/>';
}

@Directive({ selector: 'svg[lucideShieldCheck]' })
export class LucideShieldCheck extends IconDirective {
  static readonly shape =
    '<path d="M20 13c0 5-3.5 7.5-7.66 8.95a1 1 0 0 1-.67-.01C7.5 20.5 4 18 4 13V6a1 1 0 0 1 1-1c2 0 4.5-1.2 6.24-2.72a1.17 1.17 0 0 1 1.52 0C14.51 3.81 17 5 19 5a1 1 0 0 1 1 1z"/><path d="m9 12 2 2 4-4"/>';
}

@Directive({ selector: 'svg[lucideShieldUser]' })
export class LucideShieldUser extends IconDirective {
  static readonly shape =
    '<path d="M20 13c0 5-3.5 7.5-7.66 8.95a1 1 0 0 1-.67-.01C7.5 20.5 4 18 4 13V6a1 1 0 0 1 1-1c2 0 4.5-1.2 6.24-2.72a1.17 1.17 0 0 1 1.52 0C14.51 3.81 17 5 19 5a1 1 0 0 1 1 1z"/><path d="M6.376 18.91a6 6 0 0 1 11.249.003"/><circle cx="12" cy="11" r="4"/>';
}

@Directive({ selector: 'svg[lucideSlidersHorizontal]' })
export class LucideSlidersHorizontal extends IconDirective {
  /**
   * Each row has a gap of 4 with the knob on one side of it: in the top row the line stops at x 10
   * and goes on at 14, where the knob stands.
   */
  static readonly shape =
    '<path d="M10 5H3"/><path d="M12 19H3"/><path d="M14 3v4"/><path d="M16 17v4"/><path d="M21 12h-9"/><path d="M21 19h-5"/><path d="M21 5h-7"/><path d="M8 10v4"/><path d="M8 12H3"/>';
}

@Directive({ selector: 'svg[lucideStar]' })
export class LucideStar extends IconDirective {
  static readonly shape =
    '<path d="M11.525 2.295a.53.53 0 0 1 .95 0l2.31 4.679a2.123 2.123 0 0 0 1.595 1.16l5.166.756a.53.53 0 0 1 .294.904l-3.736 3.638a2.123 2.123 0 0 0-.611 1.878l.882 5.14a.53.53 0 0 1-.771.56l-4.618-2.428a2.122 2.122 0 0 0-1.973 0L6.396 21.01a.53.53 0 0 1-.77-.56l.881-5.139a2.122 2.122 0 0 0-.611-1.879L2.16 9.795a.53.53 0 0 1 .294-.906l5.165-.755a2.122 2.122 0 0 0 1.597-1.16z"/>';
}

@Directive({ selector: 'svg[lucideTerminal]' })
export class LucideTerminal extends IconDirective {
  static readonly shape = '<path d="M12 19h8"/><path d="m4 17 6-6-6-6"/>';
}

@Directive({ selector: 'svg[lucideThumbsDown]' })
export class LucideThumbsDown extends IconDirective {
  /**
   * LucideThumbsUp turned by 180 degrees: the start 9, 18.12 here is 15, 5.88 there, and each pair
   * adds up to 24.
   */
  static readonly shape =
    '<path d="M9 18.12 10 14H4.17a2 2 0 0 1-1.92-2.56l2.33-8A2 2 0 0 1 6.5 2H20a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2h-2.76a2 2 0 0 0-1.79 1.11L12 22a3.13 3.13 0 0 1-3-3.88Z"/><path d="M17 14V2"/>';
}

@Directive({ selector: 'svg[lucideThumbsUp]' })
export class LucideThumbsUp extends IconDirective {
  static readonly shape =
    '<path d="M15 5.88 14 10h5.83a2 2 0 0 1 1.92 2.56l-2.33 8A2 2 0 0 1 17.5 22H4a2 2 0 0 1-2-2v-8a2 2 0 0 1 2-2h2.76a2 2 0 0 0 1.79-1.11L12 2a3.13 3.13 0 0 1 3 3.88Z"/><path d="M7 10v12"/>';
}

@Directive({ selector: 'svg[lucideTrash2]' })
export class LucideTrash2 extends IconDirective {
  static readonly shape =
    '<path d="M10 11v6"/><path d="M14 11v6"/><path d="M19 6v14a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V6"/><path d="M3 6h18"/><path d="M8 6V4a2 2 0 0 1 2-2h4a2 2 0 0 1 2 2v2"/>';
}

@Directive({ selector: 'svg[lucideTriangle]' })
export class LucideTriangle extends IconDirective {
  /**
   * The Z draws the whole right side, from 21.73, 18 up to 13.73, 4; without it the triangle would
   * stay open.
   */
  static readonly shape =
    '<path d="M13.73 4a2 2 0 0 0-3.46 0l-8 14A2 2 0 0 0 4 21h16a2 2 0 0 0 1.73-3Z"/>';
}

@Directive({ selector: 'svg[lucideTriangleAlert]' })
export class LucideTriangleAlert extends IconDirective {
  /**
   * Starts at the lower right and comes back to the same point, 21.73, 18, so it needs no closing
   * Z.
   */
  static readonly shape =
    '<path d="m21.73 18-8-14a2 2 0 0 0-3.48 0l-8 14A2 2 0 0 0 4 21h16a2 2 0 0 0 1.73-3"/><path d="M12 9v4"/><path d="M12 17h.01"/>';
}

@Directive({ selector: 'svg[lucideTrophy]' })
export class LucideTrophy extends IconDirective {
  static readonly shape =
    '<path d="M10 14.66V17a1 1 0 0 1-1 1 2 2 0 0 0-2 2v2"/><path d="M14 14.66V17a1 1 0 0 0 1 1 2 2 0 0 1 2 2v2"/><path d="M17.916 10H19.5A2.5 2.5 0 0 0 22 7.5V5a1 1 0 0 0-1-1h-3"/><path d="M4 22h16"/><path d="M6 9a6 6 0 0 0 12 0V3a1 1 0 0 0-1-1H7a1 1 0 0 0-1 1z"/><path d="M6.084 10H4.5A2.5 2.5 0 0 1 2 7.5V5a1 1 0 0 1 1-1h3"/>';
}

@Directive({ selector: 'svg[lucideUpload]' })
export class LucideUpload extends IconDirective {
  static readonly shape =
    '<path d="M12 3v12"/><path d="m17 8-5-5-5 5"/><path d="M21 15v4a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2v-4"/>';
}

@Directive({ selector: 'svg[lucideUser]' })
export class LucideUser extends IconDirective {
  static readonly shape =
    '<path d="M19 21v-2a4 4 0 0 0-4-4H9a4 4 0 0 0-4 4v2"/><circle cx="12" cy="7" r="4"/>';
}

@Directive({ selector: 'svg[lucideUserPlus]' })
export class LucideUserPlus extends IconDirective {
  /**
   * The person of LucideUser moved 3 to the left, head at x 9 after 12, to make room for the plus
   * around 19, 11.
   */
  static readonly shape =
    '<path d="M16 21v-2a4 4 0 0 0-4-4H6a4 4 0 0 0-4 4v2"/><circle cx="9" cy="7" r="4"/><line x1="19" x2="19" y1="8" y2="14"/><line x1="22" x2="16" y1="11" y2="11"/>';
}

@Directive({ selector: 'svg[lucideUserSearch]' })
export class LucideUserSearch extends IconDirective {
  /**
   * The handle starts at 19.1, on the rim of the small lens: 17 + 3 × 0.707 = 19.12.
   */
  static readonly shape =
    '<circle cx="10" cy="7" r="4"/><path d="M10.3 15H7a4 4 0 0 0-4 4v2"/><circle cx="17" cy="17" r="3"/><path d="m21 21-1.9-1.9"/>';
}

@Directive({ selector: 'svg[lucideUsers]' })
export class LucideUsers extends IconDirective {
  /**
   * The front person matches LucideUserPlus. The one behind is only a few arcs on the right, since
   * the rest would be covered.
   */
  static readonly shape =
    '<path d="M16 21v-2a4 4 0 0 0-4-4H6a4 4 0 0 0-4 4v2"/><path d="M16 3.128a4 4 0 0 1 0 7.744"/><path d="M22 21v-2a4 4 0 0 0-3-3.87"/><circle cx="9" cy="7" r="4"/>';
}

@Directive({ selector: 'svg[lucideWifiOff]' })
export class LucideWifiOff extends IconDirective {
  /**
   * The waves are broken up where the diagonal from 2, 2 to 22, 22 passes, so it stays readable at
   * small sizes.
   */
  static readonly shape =
    '<path d="M12 20h.01"/><path d="M8.5 16.429a5 5 0 0 1 7 0"/><path d="M5 12.859a10 10 0 0 1 5.17-2.69"/><path d="M19 12.859a10 10 0 0 0-2.007-1.523"/><path d="M2 8.82a15 15 0 0 1 4.177-2.643"/><path d="M22 8.82a15 15 0 0 0-11.288-3.764"/><path d="m2 2 20 20"/>';
}

@Directive({ selector: 'svg[lucideX]' })
export class LucideX extends IconDirective {
  /**
   * The pair after the capital M is absolute and ends at 6, 18; the one after the small m is
   * relative and ends at 6 + 12 = 18 on both axes.
   */
  static readonly shape = '<path d="M18 6 6 18"/><path d="m6 6 12 12"/>';
}
