/*
 * Tests the tooltip directive in a browser with simulated mouse and keyboard input, on a host with
 * one button and a paragraph to move away to. start() renders the host and returns its elements,
 * along with box(), which looks the tooltip up afresh on each call. The tests check when the box
 * comes and goes, where it stands and which text it holds.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';
import { TooltipDirective } from './tooltip.directive';

@Component({
  selector: 'qg-tooltip-host',
  imports: [TooltipDirective],
  template: `
    <p style="margin: 200px 0 0">Elsewhere</p>
    <button [tooltip]="text()" style="width: 100px" [style.margin-left.px]="margin()">x</button>
  `,
})
class TooltipHostComponent {
  readonly text = signal('Remove this game from the library');
  readonly margin = signal(600);
}

describe('TooltipDirective', () => {
  async function start(margin = 600) {
    // The window has a fixed size because the tests measure places: with a margin of 600 the
    // button ends near 700 of 1280 pixels, so the box has room on both sides.
    await page.viewport(1280, 800);
    const fixture = TestBed.createComponent(TooltipHostComponent);
    fixture.componentInstance.margin.set(margin);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return {
      fixture,
      button: element.querySelector('button')!,
      elsewhere: element.querySelector('p')!,
      box: () => {
        const box = document.querySelector<HTMLElement>('body > qg-tooltip');
        // Running animations jump to their end, so that a measured place is the final one.
        box?.getAnimations().forEach((animation) => animation.finish());
        return box;
      },
    };
  }

  it('shows no box without a text', async () => {
    const { fixture, button, box } = await start();
    fixture.componentInstance.text.set('');
    await fixture.whenStable();
    await userEvent.hover(button);
    expect(box()).toBeNull();
  });

  it('stands under the middle of its element as long as the mouse is over it', async () => {
    const { fixture, button, elsewhere, box } = await start();
    await userEvent.hover(button);
    const host = button.getBoundingClientRect();
    const place = box()!.getBoundingClientRect();
    // The button is 100 pixels wide, so its middle is 50 from its left side. A precision of 0
    // digits allows for less than half a pixel of difference.
    expect(place.left + place.width / 2).toBeCloseTo(host.left + 50, 0);
    expect(place.top).toBeCloseTo(host.bottom + 15);

    fixture.componentInstance.text.set('Later');
    await fixture.whenStable();
    // An open box keeps the text it was opened with; the next box, after the mouse has left and
    // returned, has the new one.
    expect(box()!.textContent.trim()).toBe('Remove this game from the library');

    await userEvent.hover(elsewhere);
    expect(box()).toBeNull();

    await userEvent.hover(button);
    expect(box()!.textContent.trim()).toBe('Later');
    fixture.destroy();
    expect(box()).toBeNull();
  });

  it('comes with the focus of the keyboard and describes its element', async () => {
    const { button, box } = await start();
    await userEvent.keyboard('{Tab}');
    expect(document.activeElement).toBe(button);
    expect(box()).not.toBeNull();
    // getElementById takes a single id, so this also fails if the button has more than one
    // description.
    const description = document.getElementById(button.getAttribute('aria-describedby')!);
    expect(description?.textContent).toBe('Remove this game from the library');
  });

  it('keeps within the sides of the window', async () => {
    // Without a margin the button's middle is about 50 pixels from the window's left side, and a
    // wider box centred on it would stick out.
    const { button, box } = await start(0);
    await userEvent.hover(button);
    expect(box()!.getBoundingClientRect().left).toBeGreaterThanOrEqual(0);
  });
});
