/*
 * Drives the rendered fields through a known engine, one the developer types, and a known one
 * again. Reported values are collected in a list and compared as a whole, so a value written from
 * outside would show up there if it were reported.
 */
import { TestBed } from '@angular/core/testing';
import { MadeWithFieldsComponent } from './made-with-fields.component';

it('lets the developer name an engine that is not on offer', async () => {
  const fixture = TestBed.createComponent(MadeWithFieldsComponent);
  const values: unknown[] = [];
  fixture.componentInstance.registerOnChange((value) => values.push(value));
  fixture.componentInstance.writeValue({ engine: 'Godot', technologies: ['C#'] });
  // The signals are set at once, but the radios follow only after rendering.
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const radios = [...element.querySelectorAll<HTMLInputElement>('input[type=radio]')];
  expect(radios.find(({ checked }) => checked)!.parentElement!.textContent).toContain('Godot');

  // The last radio stands for an engine of one's own; clicking it empties the name, which is the
  // first value expected below.
  radios.at(-1)!.click();
  await fixture.whenStable();
  const name = element.querySelector<HTMLInputElement>('input[maxlength="40"]')!;
  name.value = 'My own';
  name.dispatchEvent(new Event('input'));
  expect(values).toEqual([
    { engine: '', technologies: ['C#'] },
    { engine: 'My own', technologies: ['C#'] },
  ]);

  // A known engine written from outside takes the text field away again.
  fixture.componentInstance.writeValue({ engine: 'Unity', technologies: [] });
  await fixture.whenStable();
  expect(element.querySelector('input[maxlength="40"]')).toBeNull();
});
