/*
 * Checks the directives in a browser, each inside a small host component. start sets the window's
 * size, renders a host and returns it with a lookup limited to its element. The tests then send
 * clicks, scrolls, pointer events or keys, and read what the host has collected or how the element
 * has changed. Many events are built by hand, so that their position and pressed buttons are
 * exact.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { ClickOutsideDirective } from './click-outside.directive';
import { IsVisibleDirective } from './is-visible.directive';
import { OutsideLinkDirective } from './outside-link.directive';
import { ResizeDirective } from './resize.directive';
import { RippleDirective } from './ripple.directive';

const start = async <T>(component: new () => T) => {
  // A fixed window, set before rendering, keeps measured sizes and positions the same from test to
  // test.
  await page.viewport(1280, 800);
  const fixture = TestBed.createComponent(component);
  await fixture.whenStable();
  const find = (selector: string) => fixture.nativeElement.querySelector(selector) as HTMLElement;
  return { fixture, host: fixture.componentInstance, find };
};

@Component({
  selector: 'qg-outside-host',
  imports: [ClickOutsideDirective],
  template: `<div (clickOutside)="clicks = clicks + 1"><b>in</b></div>
    <i>out</i>`,
})
class OutsideHostComponent {
  clicks = 0;
}

it('clickOutside tells of clicks beside its element only', async () => {
  const { host, find } = await start(OutsideHostComponent);
  // A click on a child and one on the element itself both count as inside.
  find('b').click();
  find('div').click();
  expect(host.clicks).toBe(0);
  find('i').click();
  expect(host.clicks).toBe(1);
});

@Component({
  selector: 'qg-visible-host',
  imports: [IsVisibleDirective],
  template: `<div style="height: 300px; overflow: auto">
    <p style="height: 100px" (isVisible)="reports.push($event)">text</p>
    <p style="height: 900px"></p>
  </div>`,
})
class VisibleHostComponent {
  /**
   * Keeps every report in order, so that a repeated true shows as well.
   */
  readonly reports: boolean[] = [];
}

it('isVisible tells at the start, at its threshold and when its element leaves', async () => {
  const { host, find } = await start(VisibleHostComponent);
  await expect.poll(() => host.reports).toEqual([true]);
  // Half of the 100 pixels is still in view, which brings a second true. At 200 the paragraph has
  // left the box entirely.
  find('div').scrollTop = 50;
  await expect.poll(() => host.reports).toEqual([true, true]);
  find('div').scrollTop = 200;
  await expect.poll(() => host.reports).toEqual([true, true, false]);
});

@Component({
  selector: 'qg-ripple-host',
  imports: [RippleDirective],
  template: `<div qg-ripple style="width: 100px; height: 40px"><b>text</b></div>`,
})
class RippleHostComponent {}

// The square is centred on the click, and half its side is the longest way to an edge. From the
// centre that is 50, so it is 100 wide with its top at 20 - 50 = -30. From the corner it is 100,
// which gives 200 wide, starting at -100.
it.each([
  ['centre', { x: 50, y: 20 }, { size: '100px', left: '0px', top: '-30px' }],
  ['corner', { x: 0, y: 0 }, { size: '200px', left: '-100px', top: '-100px' }],
])('a ripple from the %s covers its element', async (_, point, { size, left, top }) => {
  const { find } = await start(RippleHostComponent);
  const box = find('div').getBoundingClientRect();
  // Sent to the text inside, so the event has to bubble up to the element. Mouse positions count
  // from the window, hence the box's own offset.
  const click = () =>
    find('b').dispatchEvent(
      new MouseEvent('click', {
        bubbles: true,
        clientX: box.left + point.x,
        clientY: box.top + point.y,
      }),
    );
  click();
  click();
  // The second click replaces the first ripple instead of adding one.
  expect(find('div').querySelectorAll('.ripple')).toHaveLength(1);
  expect(find('.ripple').style).toMatchObject({ width: size, height: size, left, top });
});

@Component({
  selector: 'qg-resize-host',
  imports: [ResizeDirective],
  template: `<section
    resize
    style="position: fixed; left: 500px; top: 400px; width: 300px; height: 250px; max-height: 320px"
  >
    <p style="margin: 0; height: 10px">text</p>
  </section>`,
})
class ResizeHostComponent {}

describe('resize', () => {
  // Presses at x and y inside the panel, drags 10 to the left and 20 up, and returns the final
  // size. The offsets 500 and 400 are the panel's place in the host's style. Two later moves must
  // have no effect, as the drag is over by then.
  async function drag(x: number, y: number, from = 'section') {
    const { fixture, find } = await start(ResizeHostComponent);
    const panel = find('section');
    const send = (type: string, target: EventTarget, dx: number, dy: number, buttons = 1) =>
      target.dispatchEvent(
        new PointerEvent(type, {
          bubbles: true,
          buttons,
          clientX: 500 + x + dx,
          clientY: 400 + y + dy,
        }),
      );
    send('pointerdown', find(from), 0, 0);
    send('pointermove', document, -10, -20);
    // Released far from the panel.
    send('pointerup', document.body, -10, -20);
    // If the release had been missed, this move would enlarge the panel further.
    send('pointermove', document, -90, -90);
    // Released in a context menu.
    send('pointerdown', find(from), 0, 0);
    // No pointerup was sent this time; that no button is pressed any more is the only sign that
    // the drag has ended.
    send('pointermove', document, -90, -90, 0);
    const size = [panel.offsetWidth, panel.offsetHeight];
    return { fixture, panel, size };
  }

  // The left edge changes only the width, the top edge only the height and the corner both. The
  // top edge still takes hold at 22 pixels and no longer at 23.
  it.each([
    ['the left edge', 2, 100, [310, 250]],
    ['the top edge', 100, 22, [300, 270]],
    ['the corner', 0, 0, [310, 270]],
    ['below the top edge', 100, 23, [300, 250]],
  ])('dragged by %s', async (_, x, y, size) => {
    expect((await drag(x, y)).size).toEqual(size);
  });

  it('leaves presses on its content alone', async () => {
    // At this height the top edge would take hold, but the press lands on the paragraph.
    expect((await drag(100, 2, 'p')).size).toEqual([300, 250]);
  });

  it('grows by arrow keys up to its own limits', async () => {
    // A drag from here changes nothing, so the keys start from a height of 250.
    const { panel } = await drag(100, 100);
    panel.focus();
    await userEvent.keyboard('{ArrowUp}');
    expect(panel.offsetHeight).toBe(270);
    // Each key is worth 20: from 270 to 290 and 310, then 320, where max-height stops it, and 320
    // again. One step down gives 300 only if the steps beyond the limit were not counted.
    await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowUp}{ArrowUp}{ArrowDown}');
    expect(panel.offsetHeight).toBe(300);
  });
});

@Component({
  selector: 'qg-outside-link-host',
  imports: [OutsideLinkDirective],
  template: `<a outsideLink="https://example.com/">text</a>`,
})
class OutsideLinkHostComponent {}

// In a browser the link keeps its href and nothing is sent. On the desktop the href is gone, and
// the click and the Enter key each open the address once.
it.each([
  [false, 'https://example.com/', []],
  [true, null, [['https://example.com/'], ['https://example.com/']]],
])(
  'outsideLink leads out of the launcher (%s) by the system browser',
  async (isDesktop, href, opened) => {
    const ipc = { openExternalLink: vi.fn() };
    // Comes before start, since providers can no longer be changed once a component has been
    // created.
    TestBed.configureTestingModule({
      providers: [
        { provide: DesktopEnvironmentService, useValue: { isDesktop } },
        { provide: IpcService, useValue: ipc },
      ],
    });
    const link = (await start(OutsideLinkHostComponent)).find('a');
    // Keeps the test page from following the link where it has an href.
    link.addEventListener('click', (event) => event.preventDefault());
    link.click();
    // A link without an href does not react to Enter by itself, so the directive has to handle the
    // key.
    link.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(link.getAttribute('href')).toBe(href);
    expect(ipc.openExternalLink.mock.calls).toEqual(opened);
  },
);
