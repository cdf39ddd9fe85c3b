/*
 * Drives a menu in a browser page by mouse, keyboard and direct calls, and checks when its panel
 * exists, how often it reports closing, where the focus lands and where the panel lies. A host
 * component supplies the control, the entries, a dialog and elements before and behind the menu.
 * The start helper renders that host and returns its elements, with functions that look the panel
 * up anew. Tests of position open the menu through the component and measure at once, as opening
 * renders synchronously.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { MenuComponent } from './menu.component';

@Component({
  selector: 'qg-menu-host',
  imports: [DialogComponent, MenuComponent],
  template: `
    <p>Outside</p>
    <qg-menu #menu [left]="left" [style.margin-left.px]="margin" (closed)="closings = closings + 1">
      <button slot="menuControls" (click)="menu.toggleMenu()">Options</button>
      <div slot="menuContent">
        <button>Report</button><input value="kept" />
        <button (click)="menu.close(); dialog.open()">Close, then ask</button>
        <button (click)="dialog.open(); menu.close()">Ask, then close</button>
      </div>
    </qg-menu>
    <qg-dialog #dialog>Sure? <button (click)="dialog.close()">No</button></qg-dialog>
    <button>Next</button>
  `,
})
class MenuHostComponent {
  readonly menu = viewChild.required(MenuComponent);
  left?: string;
  closings = 0;
  /**
   * Leaves room on the left for a panel that hangs from the menu's right edge.
   */
  margin = 600;
}

describe('MenuComponent', () => {
  async function start(margin = 600, left?: string) {
    await page.viewport(1280, 800);
    const fixture = TestBed.createComponent(MenuHostComponent);
    // Set before the first rendering, so that the template's bindings start with these values.
    Object.assign(fixture.componentInstance, { margin, left });
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Looked up at each call, as the panel's element is created on opening and removed on closing.
    const panel = () => element.querySelector<HTMLElement>('.panel');
    return {
      host: fixture.componentInstance,
      menu: element.querySelector<HTMLElement>('qg-menu')!,
      control: element.querySelector('button')!,
      outside: element.querySelector('p')!,
      panel,
      // Ends running animations first, so that the final place is measured and not one on the way.
      place: () => {
        panel()!
          .getAnimations()
          .forEach((animation) => animation.finish());
        return panel()!.getBoundingClientRect();
      },
    };
  }

  it('opens and closes by its own button, and closes by a click elsewhere and on the way back', async () => {
    const { host, control, outside, panel } = await start();
    await userEvent.click(control);
    expect(control.ariaExpanded).toBe('true');
    panel()!.querySelector('input')!.value = 'typed';
    await userEvent.click(panel()!.querySelector('button')!);
    // A click on an entry is no click outside: the menu closes only where the entry calls close().
    expect([panel() !== null, host.closings]).toEqual([true, 0]);

    await userEvent.click(control);
    expect([panel(), host.closings]).toEqual([null, 1]);

    await userEvent.click(control);
    // The entries belong to the host and are only projected, so the field outlives the panel and
    // keeps its text.
    expect(panel()!.querySelector('input')!.value).toBe('typed');
    await userEvent.click(outside);
    expect([panel(), host.closings]).toEqual([null, 2]);

    await userEvent.click(outside);
    // close() also emits when the menu is closed already, so this click counts as the third.
    expect(host.closings).toBe(3);

    await userEvent.click(control);
    window.dispatchEvent(new PopStateEvent('popstate'));
    expect(panel()).toBeNull();
  });

  it('works by keyboard', async () => {
    const { control, panel } = await start();
    control.focus();
    await userEvent.keyboard('{Enter}{Tab}');
    expect(document.activeElement?.textContent).toBe('Report');

    await userEvent.keyboard('{Escape}');
    expect(panel()).toBeNull();
    expect(document.activeElement).toBe(control);

    // Four stops lie in the panel, three buttons and a field; the fifth Tab reaches the button
    // behind the menu, and must not be pulled back to the control.
    await userEvent.keyboard('{Enter}{Tab}{Tab}{Tab}{Tab}{Tab}');
    expect(document.activeElement?.textContent).toBe('Next');
    expect(panel()).toBeNull();

    control.focus();
    await userEvent.keyboard('{Enter}{Tab}');
    // With the focused entry gone, the key no longer passes through the panel, only through the
    // document.
    document.activeElement!.remove();
    await userEvent.keyboard('{Escape}');
    expect(panel()).toBeNull();
  });

  it('closes by Escape where a clicked button gets no focus', async () => {
    const { control, panel } = await start();
    // A scripted click presses the button without focusing it.
    control.click();
    expect(panel()).not.toBeNull();
    await userEvent.keyboard('{Escape}');
    expect(panel()).toBeNull();
  });

  it.each(['Close, then ask', 'Ask, then close'])(
    'has the focus again after a dialog that it opened: %s',
    async (entry) => {
      const { control } = await start();
      await userEvent.click(control);
      await userEvent.click(page.getByText(entry));
      // The dialog itself has the focus, so one Tab leads to its button and Enter closes it.
      expect(document.activeElement?.localName).toBe('dialog');
      await userEvent.keyboard('{Tab}{Enter}');
      await expect.poll(() => document.activeElement).toBe(control);
    },
  );

  it('hangs from its right edge, above the control where there is no room below', async () => {
    const { host, menu, place } = await start();
    host.menu().open();
    expect(place().right).toBeCloseTo(menu.getBoundingClientRect().right);
    // 35 pixels is the default of the menu's `top` input.
    expect(place().top).toBeCloseTo(menu.getBoundingClientRect().top + 35);

    // The menu moves while it is open, so the panel must change sides without another open().
    menu.style.position = 'fixed';
    menu.style.bottom = '0';
    expect(place().bottom).toBeLessThan(menu.getBoundingClientRect().top);
  });

  it('covers the control of a window that is too low for both', async () => {
    await page.viewport(740, 200);
    const { host, menu, place } = await start();
    menu.style.cssText = 'position: fixed; top: 80px';
    host.menu().open();
    expect(place().top).toBeGreaterThanOrEqual(0);
    expect(place().bottom).toBeLessThanOrEqual(200);
  });

  it('reaches to the left edge that it is given', async () => {
    const { host, menu, place } = await start(600, '0');
    menu.style.width = '500px';
    host.menu().open();
    expect(place().left).toBeCloseTo(menu.getBoundingClientRect().left);
  });

  it('stays in the window', async () => {
    const { host, place } = await start(0);
    host.menu().open();
    // Zero digits of precision accept a difference below half a pixel.
    expect(place().left).toBeCloseTo(8, 0);
  });
});
