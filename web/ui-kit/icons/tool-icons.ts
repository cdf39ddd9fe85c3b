/*
 * Provides attribute directives for svg elements, one per icon, each holding the inner markup of
 * its drawing in a static string. None of them has methods or state of its own: they differ in
 * selector and string, and leave the rest to the directive they extend. A template gets a drawing
 * by importing the class and writing its attribute on an svg; on another element the selector
 * doesn't match. The strings have no svg root, and their coordinates fit Lucide's grid of 24 by 24
 * units.
 */
import { Directive } from '@angular/core';
import { IconDirective } from './icon.directive';

// Icons like those in icons.ts, which come only with the pages that show them.

@Directive({ selector: 'svg[lucideAppWindow]' })
export class LucideAppWindow extends IconDirective {
  /**
   * The two short strokes run from the frame's top edge at 4 down to the line at 8, so all three
   * have to move together.
   */
  static readonly shape =
    '<rect x="2" y="4" width="20" height="16" rx="2"/><path d="M10 4v4"/><path d="M2 8h20"/><path d="M6 4v4"/>';
}

@Directive({ selector: 'svg[lucideBold]' })
export class LucideBold extends IconDirective {
  /**
   * One closed outline draws both bowls. The lower one begins at x 15 and the upper one ends at
   * 14, which makes the lower one a unit wider.
   */
  static readonly shape =
    '<path d="M6 12h9a4 4 0 0 1 0 8H7a1 1 0 0 1-1-1V5a1 1 0 0 1 1-1h7a4 4 0 0 1 0 8"/>';
}

@Directive({ selector: 'svg[lucideBrush]' })
export class LucideBrush extends IconDirective {
  static readonly shape =
    '<path d="m11 10 3 3"/><path d="M6.5 21A3.5 3.5 0 1 0 3 17.5a2.62 2.62 0 0 1-.708 1.792A1 1 0 0 0 3 21z"/><path d="M9.969 17.031 21.378 5.624a1 1 0 0 0-3.002-3.002L6.967 14.031"/>';
}

@Directive({ selector: 'svg[lucideCalendar]' })
export class LucideCalendar extends IconDirective {
  /**
   * The rings run from 2 to 5 and so cross the frame's top edge, which lies at 3.
   */
  static readonly shape =
    '<path d="M8 2v3"/><path d="M16 2v3"/><rect x="3" y="3" width="18" height="18" rx="2"/><path d="M3 9h18"/>';
}

@Directive({ selector: 'svg[lucideClapperboard]' })
export class LucideClapperboard extends IconDirective {
  /**
   * The clapper and the board both pass through the point 3,11, which joins them like a hinge.
   */
  static readonly shape =
    '<path d="m12.296 3.464 3.02 3.956"/><path d="M20.2 6 3 11l-.9-2.4c-.3-1.1.3-2.2 1.3-2.5l13.5-4c1.1-.3 2.2.3 2.5 1.3z"/><path d="M3 11h18v8a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z"/><path d="m6.18 5.276 3.1 3.899"/>';
}

@Directive({ selector: 'svg[lucideCodeXml]' })
export class LucideCodeXml extends IconDirective {
  /**
   * The brackets mirror each other around x 12, and the slash from 14.5,4 to 9.5,20 has its middle
   * at 12,12.
   */
  static readonly shape =
    '<path d="m18 16 4-4-4-4"/><path d="m6 8-4 4 4 4"/><path d="m14.5 4-5 16"/>';
}

@Directive({ selector: 'svg[lucideCoffee]' })
export class LucideCoffee extends IconDirective {
  /**
   * Cup and handle are one stroke: the rim runs on to x 18, turns through the handle and ends at
   * 17,16 on the cup's right wall.
   */
  static readonly shape =
    '<path d="M10 2v2"/><path d="M14 2v2"/><path d="M16 8a1 1 0 0 1 1 1v8a4 4 0 0 1-4 4H7a4 4 0 0 1-4-4V9a1 1 0 0 1 1-1h14a4 4 0 1 1 0 8h-1"/><path d="M6 2v2"/>';
}

@Directive({ selector: 'svg[lucideCommand]' })
export class LucideCommand extends IconDirective {
  /**
   * The first flag after the rotation is 1 in all four arcs, which picks the three-quarter loop;
   * with 0 only a quarter of a circle would be drawn at each corner.
   */
  static readonly shape =
    '<path d="M15 6v12a3 3 0 1 0 3-3H6a3 3 0 1 0 3 3V6a3 3 0 1 0-3 3h12a3 3 0 1 0-3-3"/>';
}

@Directive({ selector: 'svg[lucideCopyCheck]' })
export class LucideCopyCheck extends IconDirective {
  /**
   * The sheet behind is an open path from 4,16 round to 16,4, so the edges that the front square
   * covers aren't drawn.
   */
  static readonly shape =
    '<path d="m12 15 2 2 4-4"/><rect width="14" height="14" x="8" y="8" rx="2" ry="2"/><path d="M4 16c-1.1 0-2-.9-2-2V4c0-1.1.9-2 2-2h10c1.1 0 2 .9 2 2"/>';
}

@Directive({ selector: 'svg[lucideCpu]' })
export class LucideCpu extends IconDirective {
  /**
   * Three pins on each side, at 7, 12 and 17, fill the two units between the grid's margin and the
   * case, which spans 4 to 20.
   */
  static readonly shape =
    '<path d="M12 20v2"/><path d="M12 2v2"/><path d="M17 20v2"/><path d="M17 2v2"/><path d="M2 12h2"/><path d="M2 17h2"/><path d="M2 7h2"/><path d="M20 12h2"/><path d="M20 17h2"/><path d="M20 7h2"/><path d="M7 20v2"/><path d="M7 2v2"/><rect x="4" y="4" width="16" height="16" rx="2"/><rect x="8" y="8" width="8" height="8" rx="1"/>';
}

@Directive({ selector: 'svg[lucideFileArchive]' })
export class LucideFileArchive extends IconDirective {
  /**
   * The page's outline stays open from 4,11.5 round to 13.659,22. The zip and its circle need that
   * corner.
   */
  static readonly shape =
    '<path d="M13.659 22H18a2 2 0 0 0 2-2V8a2.4 2.4 0 0 0-.706-1.706l-3.588-3.588A2.4 2.4 0 0 0 14 2H6a2 2 0 0 0-2 2v11.5"/><path d="M14 2v5a1 1 0 0 0 1 1h5"/><path d="M8 12v-1"/><path d="M8 18v-2"/><path d="M8 7V6"/><circle cx="8" cy="20" r="2"/>';
}

@Directive({ selector: 'svg[lucideHeading1]' })
export class LucideHeading1 extends IconDirective {
  /**
   * The first three strokes are the same as in the second heading icon, so the letter stays put
   * when the two stand side by side.
   */
  static readonly shape =
    '<path d="M4 12h8"/><path d="M4 18V6"/><path d="M12 18V6"/><path d="m17 12 3-2v8"/>';
}

@Directive({ selector: 'svg[lucideHeading2]' })
export class LucideHeading2 extends IconDirective {
  /**
   * Only the last path, the digit, differs from the first heading icon.
   */
  static readonly shape =
    '<path d="M4 12h8"/><path d="M4 18V6"/><path d="M12 18V6"/><path d="M21 18h-4c0-4 4-3 4-6 0-1.5-2-2.5-4-1"/>';
}

@Directive({ selector: 'svg[lucideImagePlus]' })
export class LucideImagePlus extends IconDirective {
  /**
   * The frame stops at 12.5,3 and begins again at 21,11.5, which leaves the corner free for the
   * plus around 19,5.
   */
  static readonly shape =
    '<path d="M16 5h6"/><path d="M19 2v6"/><path d="M21 11.5V19a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2h7.5"/><path d="m21 15-3.086-3.086a2 2 0 0 0-2.828 0L6 21"/><circle cx="9" cy="9" r="2"/>';
}

@Directive({ selector: 'svg[lucideImageUp]' })
export class LucideImageUp extends IconDirective {
  /**
   * Frame and hill are one path: from the right edge at 21,15 it turns inwards and runs down to
   * 6,21. The gap at the bottom right holds the arrow.
   */
  static readonly shape =
    '<path d="M10.3 21H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2h14a2 2 0 0 1 2 2v10l-3.1-3.1a2 2 0 0 0-2.814.014L6 21"/><path d="m14 19.5 3-3 3 3"/><path d="M17 22v-5.5"/><circle cx="9" cy="9" r="2"/>';
}

@Directive({ selector: 'svg[lucideImages]' })
export class LucideImages extends IconDirective {
  /**
   * The dot sets its own fill, which wins over one inherited from the svg, so it is a solid disc
   * in the current text colour.
   */
  static readonly shape =
    '<path d="m22 11-1.296-1.296a2.4 2.4 0 0 0-3.408 0L11 16"/><path d="M4 8a2 2 0 0 0-2 2v10a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2"/><circle cx="13" cy="7" r="1" fill="currentColor"/><rect x="8" y="2" width="14" height="14" rx="2"/>';
}

@Directive({ selector: 'svg[lucideIndentDecrease]' })
export class LucideIndentDecrease extends IconDirective {
  /**
   * The lines match those of the opposite icon; only the arrowhead turns, here with its tip at x
   * 3.
   */
  static readonly shape =
    '<path d="M21 5H11"/><path d="M21 12H11"/><path d="M21 19H11"/><path d="m7 8-4 4 4 4"/>';
}

@Directive({ selector: 'svg[lucideIndentIncrease]' })
export class LucideIndentIncrease extends IconDirective {
  /**
   * The tip lies at x 7 here, four units short of the lines that begin at 11.
   */
  static readonly shape =
    '<path d="M21 5H11"/><path d="M21 12H11"/><path d="M21 19H11"/><path d="m3 8 4 4-4 4"/>';
}

@Directive({ selector: 'svg[lucideItalic]' })
export class LucideItalic extends IconDirective {
  /**
   * The bars are five units apart sideways, following the stem as it leans from x 15 at the top to
   * 9 at the bottom.
   */
  static readonly shape =
    '<line x1="19" x2="10" y1="4" y2="4"/><line x1="14" x2="5" y1="20" y2="20"/><line x1="15" x2="9" y1="4" y2="20"/>';
}

@Directive({ selector: 'svg[lucideJoystick]' })
export class LucideJoystick extends IconDirective {
  /**
   * The stick ends at y 9, just where the knob does: its centre at 6 plus its radius of 3.
   */
  static readonly shape =
    '<path d="M21 17a2 2 0 0 0-2-2H5a2 2 0 0 0-2 2v2a2 2 0 0 0 2 2h14a2 2 0 0 0 2-2v-2Z"/><path d="M6 15v-2"/><path d="M12 15V9"/><circle cx="12" cy="6" r="3"/>';
}

@Directive({ selector: 'svg[lucideListMinus]' })
export class LucideListMinus extends IconDirective {
  /**
   * The middle line ends at 11 instead of 16 to make room for the minus, which spans 15 to 21.
   */
  static readonly shape =
    '<path d="M16 5H3"/><path d="M11 12H3"/><path d="M16 19H3"/><path d="M21 12h-6"/>';
}

@Directive({ selector: 'svg[lucideListPlus]' })
export class LucideListPlus extends IconDirective {
  /**
   * The minus of the icon above with an upright stroke through its middle at 18,12.
   */
  static readonly shape =
    '<path d="M16 5H3"/><path d="M11 12H3"/><path d="M16 19H3"/><path d="M18 9v6"/><path d="M21 12h-6"/>';
}

@Directive({ selector: 'svg[lucideLogOut]' })
export class LucideLogOut extends IconDirective {
  /**
   * The door is open on the right, where the arrow leaves it: the shaft starts at x 9, in line
   * with the door's ends.
   */
  static readonly shape =
    '<path d="m16 17 5-5-5-5"/><path d="M21 12H9"/><path d="M9 21H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2h4"/>';
}

@Directive({ selector: 'svg[lucideMegaphone]' })
export class LucideMegaphone extends IconDirective {
  /**
   * In the second path one "a" carries two arcs, since SVG repeats a command for each further set
   * of seven numbers.
   */
  static readonly shape =
    '<path d="M11 6a13 13 0 0 0 8.4-2.8A1 1 0 0 1 21 4v12a1 1 0 0 1-1.6.8A13 13 0 0 0 11 14H5a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2z"/><path d="M6 14a12 12 0 0 0 2.4 7.2 2 2 0 0 0 3.2-2.4A8 8 0 0 1 10 14"/><path d="M8 6v8"/>';
}

@Directive({ selector: 'svg[lucideMessageCircle]' })
export class LucideMessageCircle extends IconDirective {
  /**
   * In "1.099.092" the second point starts a new number. The last arc, of radius 10, is the round
   * bubble; the parts before it make the tail.
   */
  static readonly shape =
    '<path d="M2.992 16.342a2 2 0 0 1 .094 1.167l-1.065 3.29a1 1 0 0 0 1.236 1.168l3.413-.998a2 2 0 0 1 1.099.092 10 10 0 1 0-4.777-4.719"/>';
}

@Directive({ selector: 'svg[lucideMessagesSquare]' })
export class LucideMessagesSquare extends IconDirective {
  /**
   * The front bubble is closed with "z", while the one behind is left open where the front one
   * lies.
   */
  static readonly shape =
    '<path d="M16 10a2 2 0 0 1-2 2H6.828a2 2 0 0 0-1.414.586l-2.202 2.202A.71.71 0 0 1 2 14.286V4a2 2 0 0 1 2-2h10a2 2 0 0 1 2 2z"/><path d="M20 9a2 2 0 0 1 2 2v10.286a.71.71 0 0 1-1.212.502l-2.202-2.202A2 2 0 0 0 17.172 19H10a2 2 0 0 1-2-2v-1"/>';
}

@Directive({ selector: 'svg[lucideMonitorDown]' })
export class LucideMonitorDown extends IconDirective {
  /**
   * The stand starts at 17, the screen's lower edge: its top at 3 plus its height of 14.
   */
  static readonly shape =
    '<path d="M12 13V7"/><path d="m15 10-3 3-3-3"/><rect width="20" height="14" x="2" y="3" rx="2"/><path d="M12 17v4"/><path d="M8 21h8"/>';
}

@Directive({ selector: 'svg[lucideMoveVertical]' })
export class LucideMoveVertical extends IconDirective {
  /**
   * The heads mirror each other around y 12, with their tips on the ends of the shaft.
   */
  static readonly shape = '<path d="M12 2v20"/><path d="m8 18 4 4 4-4"/><path d="m8 6 4-4 4 4"/>';
}

@Directive({ selector: 'svg[lucidePackageCheck]' })
export class LucidePackageCheck extends IconDirective {
  /**
   * The box's outline breaks off at the lower right, between 21,11.127 and its last short stroke,
   * to leave room for the tick.
   */
  static readonly shape =
    '<path d="M12 22V12"/><path d="m16 17 2 2 4-4"/><path d="M21 11.127V8a2 2 0 0 0-1-1.73l-7-4a2 2 0 0 0-2 0l-7 4A2 2 0 0 0 3 8v8a2 2 0 0 0 1 1.729l7 4a2 2 0 0 0 2 .001l1.32-.753"/><path d="M3.29 7 12 12l8.71-5"/><path d="m7.5 4.27 8.997 5.148"/>';
}

@Directive({ selector: 'svg[lucidePackageMinus]' })
export class LucidePackageMinus extends IconDirective {
  /**
   * The same box, but its right edge reaches down to 13, as the flat minus at 17 needs less room
   * than the tick.
   */
  static readonly shape =
    '<path d="M12 22V12"/><path d="M16 17h6"/><path d="M21 13V8a2 2 0 0 0-1-1.73l-7-4a2 2 0 0 0-2 0l-7 4A2 2 0 0 0 3 8v8a2 2 0 0 0 1 1.729l7 4a2 2 0 0 0 2 .001l1.675-.955"/><path d="M3.29 7 12 12l8.71-5"/><path d="m7.5 4.27 8.997 5.148"/>';
}

@Directive({ selector: 'svg[lucideSave]' })
export class LucideSave extends IconDirective {
  /**
   * Label and slot are open where they meet the outline, at 21 and at 3, so those edges aren't
   * drawn twice.
   */
  static readonly shape =
    '<path d="M15.2 3a2 2 0 0 1 1.4.6l3.8 3.8a2 2 0 0 1 .6 1.4V19a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z"/><path d="M17 21v-7a1 1 0 0 0-1-1H8a1 1 0 0 0-1 1v7"/><path d="M7 3v4a1 1 0 0 0 1 1h7"/>';
}

@Directive({ selector: 'svg[lucideStrikethrough]' })
export class LucideStrikethrough extends IconDirective {
  /**
   * The letter is left out between y 8 and 12, so that the line through it stays readable.
   */
  static readonly shape =
    '<path d="M16 4H9a3 3 0 0 0-2.83 4"/><path d="M14 12a4 4 0 0 1 0 8H6"/><line x1="4" x2="20" y1="12" y2="12"/>';
}

@Directive({ selector: 'svg[lucideSubscript]' })
export class LucideSubscript extends IconDirective {
  /**
   * The cross spans y 5 to 13 and the digit stands lower, on 19.
   */
  static readonly shape =
    '<path d="m4 5 8 8"/><path d="m12 5-8 8"/><path d="M20 19h-4c0-1.5.44-2 1.5-2.5S20 15.33 20 14c0-.47-.17-.93-.48-1.29a2.11 2.11 0 0 0-2.62-.44c-.42.24-.74.62-.9 1.07"/>';
}

@Directive({ selector: 'svg[lucideSuperscript]' })
export class LucideSuperscript extends IconDirective {
  /**
   * Here the cross spans 11 to 19 and the digit stands on 12, higher up.
   */
  static readonly shape =
    '<path d="m4 19 8-8"/><path d="m12 19-8-8"/><path d="M20 12h-4c0-1.5.442-2 1.5-2.5S20 8.334 20 7.002c0-.472-.17-.93-.484-1.29a2.105 2.105 0 0 0-2.617-.436c-.42.239-.738.614-.899 1.06"/>';
}

@Directive({ selector: 'svg[lucideTag]' })
export class LucideTag extends IconDirective {
  /**
   * With a radius of only .5 the hole is drawn as a filled dot.
   */
  static readonly shape =
    '<path d="M12.586 2.586A2 2 0 0 0 11.172 2H4a2 2 0 0 0-2 2v7.172a2 2 0 0 0 .586 1.414l8.704 8.704a2.426 2.426 0 0 0 3.42 0l6.58-6.58a2.426 2.426 0 0 0 0-3.42z"/><circle cx="7.5" cy="7.5" r=".5" fill="currentColor"/>';
}

@Directive({ selector: 'svg[lucideTicket]' })
export class LucideTicket extends IconDirective {
  /**
   * The arcs of radius 3 cut a notch into each side from y 9 to 15. The dashes at x 13 mark the
   * tear line, with gaps of four units.
   */
  static readonly shape =
    '<path d="M2 9a3 3 0 0 1 0 6v2a2 2 0 0 0 2 2h16a2 2 0 0 0 2-2v-2a3 3 0 0 1 0-6V7a2 2 0 0 0-2-2H4a2 2 0 0 0-2 2Z"/><path d="M13 5v2"/><path d="M13 17v2"/><path d="M13 11v2"/>';
}

@Directive({ selector: 'svg[lucideUnderline]' })
export class LucideUnderline extends IconDirective {
  /**
   * The letter's curve reaches down to 16, its sides' end at 10 plus the radius of 6, which leaves
   * four units above the line.
   */
  static readonly shape =
    '<path d="M6 4v6a6 6 0 0 0 12 0V4"/><line x1="4" x2="20" y1="20" y2="20"/>';
}

@Directive({ selector: 'svg[lucideVideo]' })
export class LucideVideo extends IconDirective {
  /**
   * The lens is an open path with both ends on x 16, the right edge of the body.
   */
  static readonly shape =
    '<path d="m16 13 5.223 3.482a.5.5 0 0 0 .777-.416V7.87a.5.5 0 0 0-.752-.432L16 10.5"/><rect x="2" y="6" width="14" height="12" rx="2"/>';
}
