/*
 * Turns a platform's key into an icon and a fixed name, which is not translated.
 */
import { Component, input } from '@angular/core';
import { LucideApple, LucideGlobe, LucideGrid2x2, LucideTerminal } from '@ui-kit/icons';
import type { BuildPlatform } from '@kernel/ports/build-upload';

/** Icon and name of something that games run on. */
@Component({
  selector: 'app-platform',
  imports: [LucideApple, LucideGlobe, LucideGrid2x2, LucideTerminal],
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
    }
  `,
  template: `
    @switch (platform()) {
      @case ('windows') {
        <svg lucideGrid2x2 [size]="18"></svg> Windows
      }
      @case ('mac') {
        <svg lucideApple [size]="18"></svg> Mac
      }
      @case ('linux') {
        <svg lucideTerminal [size]="18"></svg> Linux
      }
      @case ('html') {
        <svg lucideGlobe [size]="18"></svg> HTML
      }
    }
  `,
})
export class PlatformComponent {
  /**
   * One of the four keys in the template's switch, so 'html' gives a globe and HTML. There is no
   * default case: a new platform shows nothing until it gets its own.
   */
  readonly platform = input.required<BuildPlatform>();
}
