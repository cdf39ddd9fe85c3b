/*
 * Tests the drawer inside a small host component that sets its edge and counts its `closed`
 * events. Each test calls `start`, which renders the host and returns the drawer along with
 * `panel`, a lookup that waits for rendering to settle. The tests cover opening and closing, where
 * the focus goes, and the panel's measured place in the window.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DrawerComponent } from './drawer.component';

@Component({
  imports: [DrawerComponent],
  template: `<qg-drawer [position]="position" (closed)="closings = closings + 1">
    <p slot="drawerContent">Content</p>
  </qg-drawer>`,
})
class HostComponent {
  position: 'left' | 'bottom' = 'left';
  closings = 0;
  readonly drawer = viewChild.required(DrawerComponent);
}

describe('DrawerComponent', () => {
  function start(position: HostComponent['position'] = 'left') {
    const fixture = TestBed.createComponent(HostComponent);
    // Set before the first change detection, so that the drawer is rendered at this edge from the
    // start.
    fixture.componentInstance.position = position;
    fixture.detectChanges();
    return {
      host: fixture.componentInstance,
      drawer: fixture.componentInstance.drawer(),
      panel: async () => {
        await fixture.whenStable();
        return fixture.nativeElement.querySelector('.panel') as HTMLElement | null;
      },
    };
  }

  it('opens silently and tells of every closing', async () => {
    const { host, drawer, panel } = start();
    drawer.toggleDrawer();
    drawer.open();
    expect((await panel())?.textContent).toContain('Content');
    expect(host.closings).toBe(0);

    drawer.toggleDrawer();
    expect(await panel()).toBeNull();
    drawer.close();
    // The toggle that closes counts once and `close()` on the closed drawer once more: 0 + 1 + 1 =
    // 2.
    expect(host.closings).toBe(2);
  });

  it('leaves on Escape, and gives the focus back, and on the way back', async () => {
    const { drawer, panel } = start();
    const opener = document.body.appendChild(document.createElement('button'));
    // Focused before opening, because `open()` remembers the active element as the one to go back
    // to.
    opener.focus();
    drawer.open();
    expect(document.activeElement).toBe(await panel());
    document.activeElement!.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }),
    );
    expect(await panel()).toBeNull();
    expect(document.activeElement).toBe(opener);
    opener.remove();

    drawer.open();
    window.dispatchEvent(new PopStateEvent('popstate'));
    expect(await panel()).toBeNull();
  });

  it.each([
    ['left', { left: 0, width: 0.55 * innerWidth, height: innerHeight }],
    ['bottom', { left: 0, width: innerWidth, height: 250 }],
  ] as const)('stands at the %s edge', async (position, box) => {
    const { drawer, panel } = start(position);
    drawer.open();
    const element = await panel();
    // Ends the slide at once; otherwise the box would be measured on its way in.
    element?.getAnimations().forEach((animation) => animation.finish());
    const { left, width, height } = element!.getBoundingClientRect();
    expect({ left, width, height }).toEqual({
      left: box.left,
      width: expect.closeTo(box.width, 0),
      height: expect.closeTo(box.height, 0),
    });
  });
});
