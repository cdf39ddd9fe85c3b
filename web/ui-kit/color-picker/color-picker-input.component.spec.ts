/*
 * Drives the colour picker in a real browser, once bound to a form control and once on its own.
 * The host writes form values and `colorChange` outputs into one list, so the tests check their
 * order as well as their number. Tests begin with `start`, which renders the host and returns a
 * getter for the open pop-up.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { page, userEvent } from 'vitest/browser';
import { ColorPickerInputComponent } from './color-picker-input.component';

@Component({
  selector: 'qg-color-host',
  imports: [ColorPickerInputComponent, ReactiveFormsModule],
  template: `
    <label for="primary">Primary colour</label>
    <qg-color-picker customId="primary" [formControl]="color" (colorChange)="tell($event)" />
    <qg-color-picker customId="plain" />
  `,
})
class ColorHostComponent {
  readonly color = new FormControl('#0d0d0f');
  readonly told: string[] = [];

  constructor() {
    this.color.valueChanges.subscribe((color) => this.told.push(`form ${color}`));
  }

  tell(color: string): void {
    // Records whether the form was already touched at the moment the output arrived.
    this.told.push(`output ${color} ${this.color.touched}`);
  }
}

describe('ColorPickerInputComponent', () => {
  async function start() {
    await page.viewport(1280, 800);
    const fixture = TestBed.createComponent(ColorHostComponent);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Queried afresh at each call, since the pop-up opens and closes during a test; null means
    // closed.
    const popup = () => element.querySelector<HTMLElement>('.color-picker.open');
    return { fixture, host: fixture.componentInstance, element, popup };
  }

  it('tells of a written colour only when it differs, and not the form', async () => {
    const { fixture, host, element } = await start();
    host.color.setValue('#ffffff');
    host.color.setValue('#ffffff');
    await fixture.whenStable();
    // A form control writes to its view before it emits `valueChanges`, so the output comes first.
    // The second write leaves the model equal and gives no output.
    expect(host.told).toEqual(['output #ffffff false', 'form #ffffff', 'form #ffffff']);
    expect(element.querySelector<HTMLElement>('#primary')!.style.background).toBe(
      'rgb(255, 255, 255)',
    );
    expect(element.querySelector<HTMLElement>('#plain')!.style.background).toBe('rgb(13, 13, 15)');
  });

  it('opens beside the field and reports each chosen colour to the form first', async () => {
    const { host, element, popup } = await start();
    const box = element.querySelector<HTMLElement>('.box')!;
    await userEvent.click(box, { position: { x: 140, y: 20 } });
    await expect.poll(popup).not.toBeNull();
    const field = box.getBoundingClientRect();
    await expect.poll(() => popup()!.getBoundingClientRect().left).toBeCloseTo(field.left + 180);
    expect(popup()!.getBoundingClientRect().top).toBeCloseTo(field.top);

    await userEvent.fill(popup()!.querySelector('.hex-text input')!, '#ff0000');
    // The reverse order of a written colour: `setColor` reports to the form and marks it touched
    // before it sets the model, which emits.
    expect(host.told).toEqual(['form #ff0000', 'output #ff0000 true']);
    await userEvent.click(popup()!.querySelector('.hue')!);
    expect(popup()!.matches(':focus-within')).toBe(true);
  });

  it('opens by keyboard, and not while it is disabled', async () => {
    const { fixture, host, element, popup } = await start();
    await userEvent.keyboard('{Tab}{Enter}');
    expect(document.activeElement!.id).toBe('primary');
    await expect.poll(popup).not.toBeNull();
    await userEvent.keyboard('{Escape}');
    await expect.poll(popup).toBeNull();
    // Opening and closing without a choice must leave the form alone.
    expect(host.told).toEqual([]);

    host.color.disable();
    await fixture.whenStable();
    element.querySelector<HTMLElement>('.box')!.click();
    await fixture.whenStable();
    expect(popup()).toBeNull();
  });
});
