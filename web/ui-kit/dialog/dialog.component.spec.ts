/*
 * Runs the dialog in a browser, inside a host with a title, one text input, a dropdown and a main
 * button. The tests open it through dialogOpener, as a real host would, and then read the dialog
 * element and whether the body can scroll. start hands out box as a function, because the element
 * may not exist until the content is loaded.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { DialogComponent } from './dialog.component';
import { DialogHeaderComponent } from './dialog-header.component';
import { dialogOpener } from './dialog-opener';

@Component({
  selector: 'qg-dialog-host',
  imports: [DialogComponent, DialogHeaderComponent, DropdownComponent],
  template: `
    @if (isLoaded()) {
      <qg-dialog #shell [width]="width()">
        <qg-dialog-header [dialog]="shell">Report a game</qg-dialog-header>
        <input />
        <qg-dropdown [data]="reasons" />
        <button class="button--primary" (click)="shell.close()">Send</button>
      </qg-dialog>
    }
  `,
})
class DialogHostComponent {
  /**
   * Plays the part of a deferred block: while it is false there is no shell to open.
   */
  readonly isLoaded = signal(true);
  readonly reasons = [{ label: 'Spam', value: 1 }];
  readonly width = signal('400px');
  readonly shell = viewChild<DialogComponent>('shell');
  readonly open = dialogOpener(this.shell);
}

describe('DialogComponent', () => {
  async function start(isLoaded = true) {
    const fixture = TestBed.createComponent(DialogHostComponent);
    // Set before the fixture settles, so that with false no dialog has been rendered yet.
    fixture.componentInstance.isLoaded.set(isLoaded);
    await fixture.whenStable();
    const box = () => fixture.nativeElement.querySelector('dialog') as HTMLDialogElement;
    return { fixture, host: fixture.componentInstance, box };
  }
  const canScroll = () => getComputedStyle(document.body).overflow !== 'hidden';

  it('keeps the page still while it is open, and leaves on Escape', async () => {
    const { host, box } = await start();
    host.open();
    expect(box().matches(':modal')).toBe(true);
    expect(canScroll()).toBe(false);

    await userEvent.keyboard('{Escape}');
    expect(box().open).toBe(false);
    // Polled, because the browser sends the close event, which frees the page, a little after the
    // dialog has closed.
    await expect.poll(canScroll).toBe(true);
  });

  it('starts in its first field, where Enter does what the main button does', async () => {
    const { host, box } = await start();
    host.open();
    expect(document.activeElement).toBe(box().querySelector('input'));
    // The dropdown does not count as a field here, so the input is the only one and Enter clicks
    // the primary button.
    await userEvent.keyboard('{Enter}');
    expect(box().open).toBe(false);
  });

  it('stays, and the page behind it still, when Escape closes a list in it', async () => {
    const { host, box } = await start();
    host.open();
    // Tab goes from the input to the dropdown, Enter opens its list, and Escape is meant for that
    // list alone.
    await userEvent.keyboard('{Tab}{Enter}{Escape}');
    expect(box().querySelector('[role=listbox]')).toBeNull();
    expect([box().open, canScroll()]).toEqual([true, false]);
  });

  it('lets the page scroll again when the browser closes it without a key', async () => {
    const { host, box } = await start();
    host.open();
    // Neither a key nor the component's own close is involved, so the close event alone has to
    // free the page.
    box().requestClose();
    await expect.poll(canScroll).toBe(true);
  });

  // Less than 400 has no effect, and a window of 390 pixels keeps 32 free, which leaves 358.
  it.each([
    ['300px', 1280, 400],
    ['600px', 1280, 600],
    ['600px', 390, 390 - 32],
  ])('asked for %s in a window of %d pixels, is %d wide', async (asked, window, width) => {
    await page.viewport(window, 800);
    const { fixture, host, box } = await start();
    host.width.set(asked);
    await fixture.whenStable();
    host.open();
    expect(box().offsetWidth).toBe(width);
  });

  it('is named by its title, closes by its icon and keeps what was typed', async () => {
    const { host, box } = await start();
    host.open();
    expect(document.getElementById(box().getAttribute('aria-labelledby')!)?.textContent).toBe(
      'Report a game',
    );

    box().querySelector('input')!.value = 'Half a sentence';
    // The first button is the icon of the header, which comes first in the content.
    await userEvent.click(box().querySelector('button')!);
    expect(box().open).toBe(false);

    host.open();
    expect(box().querySelector('input')!.value).toBe('Half a sentence');
  });

  it('opens once it has been loaded, when it was asked before', async () => {
    const { fixture, host, box } = await start(false);
    // Without a shell the wish is only noted; the effect in dialogOpener carries it out once the
    // query finds one.
    host.open();
    host.isLoaded.set(true);
    await fixture.whenStable();
    expect(box().open).toBe(true);
  });

  it('lets the page scroll again when it is left open', async () => {
    const { fixture, host } = await start();
    host.open();
    fixture.destroy();
    // Not polled: the destroy hook frees the page at once, without waiting for a close event.
    expect(canScroll()).toBe(true);
  });
});
