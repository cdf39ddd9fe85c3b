/*
 * Runs the dropdown in a real browser, inside a host whose form control and options the tests can
 * change. `start` renders a fresh host and hands out its button and lookups into the open list.
 * The tests then click or type, and compare the form's value with what `change` reported. Closing
 * is polled for, as the list may leave the page a moment later.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { DropdownComponent, type DropdownOption } from './dropdown.component';

/**
 * The first entry is a title and shares its S with three countries, which shows whether a search
 * skips it. The zones make the list long enough to scroll, and have numbers as values where the
 * others have strings.
 */
const COUNTRIES = [
  { label: 'Select country', value: 'null' },
  { label: 'Spain', value: 'ES' },
  { label: 'Sweden', value: 'SE' },
  { label: 'Senegal', value: 'SN' },
  { label: 'Uruguay', value: 'UY' },
  ...Array.from({ length: 30 }, (_, index) => ({ label: `Zone ${index}`, value: index })),
];

@Component({
  selector: 'qg-dropdown-host',
  imports: [DropdownComponent, ReactiveFormsModule],
  template: `
    <label for="country">Country</label>
    <qg-dropdown
      customId="country"
      [data]="data()"
      [formControl]="country"
      (change)="changes.push($event)"
    />
  `,
})
class DropdownHostComponent {
  readonly data = signal<readonly DropdownOption[]>(COUNTRIES);
  /**
   * No entry has this value, so the dropdown starts with nothing selected.
   */
  readonly country = new FormControl<unknown>('FR');
  readonly changes: unknown[] = [];
  readonly dropdown = viewChild.required(DropdownComponent);
}

describe('DropdownComponent', () => {
  async function start() {
    const fixture = TestBed.createComponent(DropdownHostComponent);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Looked up anew at each call, since the list is on the page only while it is open.
    const list = () => element.querySelector('ul');
    return {
      fixture,
      host: fixture.componentInstance,
      control: element.querySelector('button')!,
      list,
      entry: (label: string) =>
        [...list()!.children].find((child) => child.textContent.trim() === label) as HTMLElement,
    };
  }

  it('shows the label of its value as soon as an entry has it', async () => {
    const { fixture, host, control } = await start();
    expect(control.textContent).toBe('Select option');

    host.data.set([{ label: 'France', value: 'FR' }]);
    await fixture.whenStable();
    expect(control.textContent).toBe('France');
    host.country.setValue(null);
    await fixture.whenStable();
    expect(control.textContent).toBe('Select option');
    expect(host.changes).toEqual([]);
  });

  it('reports each choice, also of the entry that was chosen', async () => {
    const { host, control, list, entry } = await start();
    // The second round chooses Sweden again: the value stays, yet it is reported.
    for (let round = 0; round < 2; round++) {
      await userEvent.click(control);
      await userEvent.click(entry('Sweden'));
      await expect.poll(list).toBeNull();
      expect(document.activeElement).toBe(control);
    }
    expect(host.changes).toEqual(['SE', 'SE']);
    expect([host.country.value, host.country.touched]).toEqual(['SE', true]);

    await userEvent.click(control);
    expect(entry('Sweden').ariaSelected).toBe('true');
    document.body.click();
    await expect.poll(list).toBeNull();
  });

  it.each([
    ['s', 'Spain'],
    ['U', 'Uruguay'],
  ])('jumps to the letter %s, but never to the first entry', async (letter, label) => {
    const { host, list, entry } = await start();
    host.dropdown().open();
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: letter, bubbles: true }));
    expect(list()!.scrollTop).toBe(entry(label).offsetTop - 10);
    expect(host.changes).toEqual([]);

    const { scrollTop } = list()!;
    // The 7 follows at once and makes the term S7 or U7, which no label starts with, so the list
    // stays where it is.
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: '7', bubbles: true }));
    expect(list()!.scrollTop).toBe(scrollTop);
  });

  it('works by keyboard', async () => {
    const { host, control, list } = await start();
    await userEvent.keyboard('{Tab}');
    expect(document.activeElement).toBe(control);
    // From -1 the arrows go to 0, 1, 2 and back to 1, which is Spain.
    await userEvent.keyboard('{Enter}{ArrowDown}{ArrowDown}{ArrowDown}{ArrowUp}{Enter}');
    expect(host.country.value).toBe('ES');
    await expect.poll(list).toBeNull();

    await userEvent.keyboard('{ArrowDown}u{Enter}');
    expect(host.country.value).toBe('UY');
    // The space continues the word, so ZONE 2 finds index 7, before Zone 20 at 25.
    await userEvent.keyboard('{ArrowDown}zone 2{Enter}');
    expect(host.country.value).toBe(2);
    // On the closed dropdown the space opens the list; Escape then drops the move to the end.
    await userEvent.keyboard(' {End}{Escape}');
    expect(host.country.value).toBe(2);
    await expect.poll(list).toBeNull();
  });

  it('works by keyboard where a clicked button gets no focus', async () => {
    const { host, control } = await start();
    // A click by script moves no focus, so the arrows work only if opening focuses the button.
    control.click();
    await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
    expect(host.country.value).toBe('ES');
  });

  it('refuses input while it is disabled', async () => {
    const { fixture, host, control } = await start();
    host.country.disable();
    await fixture.whenStable();
    expect(control.disabled).toBe(true);
  });
});
