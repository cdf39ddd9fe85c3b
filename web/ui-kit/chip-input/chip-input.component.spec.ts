/*
 * Types into a chip input with real key and pointer events, inside a form that counts its submits.
 * The host keeps two records that must not be mixed up: the control's value, which already
 * includes a text being typed, and the emitted changes, which wait until that text is a chip or
 * one is removed.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { ChipInputComponent } from './chip-input.component';

@Component({
  selector: 'qg-chip-host',
  imports: [ChipInputComponent, ReactiveFormsModule],
  template: `
    <form (submit)="$event.preventDefault(); submits = submits + 1">
      <qg-chip-input [formControl]="tags" (chipChange)="changes.push($event)" />
      <button>Send</button>
    </form>
  `,
})
class ChipHostComponent {
  readonly tags = new FormControl<readonly string[] | null>(null);
  readonly changes: (readonly string[])[] = [];
  submits = 0;
}

describe('ChipInputComponent', () => {
  async function start(tags: readonly string[] | null = null) {
    const fixture = TestBed.createComponent(ChipHostComponent);
    fixture.componentInstance.tags.setValue(tags);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return {
      host: fixture.componentInstance,
      field: element.querySelector('input')!,
      // Looked up anew at each call, since the buttons come and go with the chips.
      removers: () => element.querySelectorAll<HTMLButtonElement>('li button'),
    };
  }

  // The comma counts towards the two characters that a text needs: "a," becomes the chip "a",
  // while "a" and "," stay in the field. Only the first comma is taken out, hence "xy,z".
  it.each([
    ['  ab  ', '{Enter}', ['ab'], ''],
    ['a', '{Enter}', null, 'a'],
    ['a', ',', ['a'], ''],
    ['', ',', null, ','],
    ['x,y,z', '{Enter}', ['xy,z'], ''],
  ])('"%s" and %s gives %j', async (text, key, tags, left) => {
    const { host, field } = await start();
    // Set by script, this fires no input event, so the component first hears of the text through
    // the key.
    field.value = text;
    field.focus();
    await userEvent.keyboard(key);
    expect([host.tags.value, field.value]).toEqual([tags, left]);
    expect(host.submits).toBe(0);
  });

  it('is in the form while it is typed, also when the form gives it back', async () => {
    const { host, field, removers } = await start(['ab']);
    // A new array with the same content, which the component must recognise by its text. Without
    // emitEvent: false, setValue would call this subscriber again without end.
    host.tags.valueChanges.subscribe((tags) =>
      host.tags.setValue([...tags!], { emitEvent: false }),
    );
    await userEvent.type(field, 'cde');
    expect(host.tags.value).toEqual(['ab', 'cde']);
    // The value has the typed text already, but there is still one chip and no emitted change.
    expect([removers().length, host.changes]).toEqual([1, []]);
    await userEvent.keyboard('{Enter}');
    expect([host.tags.value, host.changes]).toEqual([['ab', 'cde'], [['ab', 'cde']]]);
    expect(removers().length).toBe(2);
  });

  it('is not in the way when another button is pressed', async () => {
    const { host, field } = await start();
    // The direct child of the form, not a chip's own remove button.
    const button = field.form!.querySelector('form > button')!;
    await userEvent.type(field, 'ab');
    // The field loses focus on the press, 200 ms before the release. If a chip were drawn in
    // between, the button could move away from the pointer and miss its click.
    await userEvent.click(button, { delay: 200 });
    expect([host.tags.value, host.submits]).toEqual([['ab'], 1]);
  });

  it('removes every copy of a chip, and leaves the written list as it was', async () => {
    // Frozen, so that an attempt to change it in place throws.
    const written = Object.freeze(['ab', 'cd']);
    const { host, field, removers } = await start(written);
    await userEvent.type(field, 'ab{Enter}');
    expect(host.tags.value).toEqual(['ab', 'cd', 'ab']);

    // Chips are removed by text, so the button of the first "ab" takes the last one along and
    // leaves "cd".
    await userEvent.click(removers()[0]!);
    expect(host.changes).toEqual([['ab', 'cd', 'ab'], ['cd']]);
    expect([host.tags.value, host.tags.touched]).toEqual([['cd'], false]);
    expect(written).toEqual(['ab', 'cd']);
  });
});
