/*
 * Shows a sign for each build that a game has, judged by whether the file's field is set. A
 * missing or empty field shows nothing. The first three icons stand alone and need an
 * `aria-label`, while the browser build has visible text beside its icon.
 */
import { Component, input } from '@angular/core';
import { LucideApple, LucideGlobe, LucideGrid2x2, LucideTerminal } from '@ui-kit/icons';
import type { GameBuilds } from '@kernel/records/game';

/** What a game runs on. */
@Component({
  selector: 'qg-platforms',
  imports: [LucideApple, LucideGlobe, LucideGrid2x2, LucideTerminal],
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      align-items: center;
      gap: var(--space-2);
    }

    span {
      display: inline-flex;
      align-items: center;
      gap: var(--space-1);
      font-size: var(--text-xs);
      font-weight: 600;
    }
  `,
  template: `
    @if (game().windowsFile) {
      <svg lucideGrid2x2 [size]="16" role="img" aria-label="Windows"></svg>
    }
    @if (game().macFile) {
      <svg lucideApple [size]="16" role="img" aria-label="Mac"></svg>
    }
    @if (game().linuxFile) {
      <svg lucideTerminal [size]="16" role="img" aria-label="Linux"></svg>
    }
    @if (game().htmlFile) {
      <span><svg lucideGlobe [size]="16"></svg>HTML5</span>
    }
  `,
})
export class PlatformsComponent {
  /**
   * Asks for the builds only, so a whole `ListedGame` fits as well.
   */
  readonly game = input.required<GameBuilds>();
}
