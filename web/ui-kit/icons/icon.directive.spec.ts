/*
 * Renders four icons in one host and checks their hiding from screen readers, their size, their
 * title and the redrawing after a signal changes. The checks go by index, so they depend on the
 * order in the template.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LucideCheck, LucideDynamicIcon, LucideX, type LucideIcon } from '@ui-kit/icons';

@Component({
  imports: [LucideDynamicIcon, LucideX],
  template: `
    <svg lucideX [size]="16"></svg>
    <svg lucideX title="Close"></svg>
    <svg lucideX role="img" aria-label="Close"></svg>
    <svg [lucideIcon]="chosen()"></svg>
  `,
})
class HostComponent {
  readonly chosen = signal<LucideIcon>(LucideX);
}

describe('Icons', () => {
  it('are decoration unless they have a name, and change when another one is chosen', () => {
    const host = TestBed.createComponent(HostComponent);
    host.detectChanges();
    const icons = [...(host.nativeElement as HTMLElement).querySelectorAll('svg')];
    expect(icons.map((icon) => icon.getAttribute('aria-hidden'))).toEqual([
      'true',
      null,
      null,
      'true',
    ]);
    // Needs a browser that does layout; a DOM without it reports 0.
    expect(icons[0]!.getBoundingClientRect().width).toBe(16);
    expect(icons[1]!.querySelector('title')!.textContent).toBe('Close');

    host.componentInstance.chosen.set(LucideCheck);
    host.detectChanges();
    // The start of LucideCheck's path, so the effect has replaced the X.
    expect(icons[3]!.innerHTML).toContain('M20 6 9 17');
  });
});
