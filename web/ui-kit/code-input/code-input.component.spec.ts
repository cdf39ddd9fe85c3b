/*
 * Drives the six boxes of a code input by keys, paste and on-screen keyboard, and by values that
 * the form writes. A host records the control's value and the emitted codes separately, since what
 * the user does is emitted and what the form writes is not. The tests mostly compare the boxes as
 * one string together with the index of the focused box, because filling a box and moving the
 * caret belong together.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { CodeInputComponent } from './code-input.component';

@Component({
  selector: 'qg-code-host',
  imports: [CodeInputComponent, ReactiveFormsModule],
  template: `<qg-code-input
    aria-label="Two-factor code"
    [formControl]="code"
    (codeChange)="changes.push($event)"
  />`,
})
class CodeHostComponent {
  readonly code = new FormControl('');
  readonly changes: string[] = [];
}

describe('CodeInputComponent', () => {
  async function start(code = '') {
    const fixture = TestBed.createComponent(CodeHostComponent);
    fixture.componentInstance.code.setValue(code);
    await fixture.whenStable();
    const boxes = [...fixture.nativeElement.querySelectorAll('input')] as HTMLInputElement[];
    // A paste event made by script inserts nothing by itself, so what the boxes show afterwards
    // comes from the component's own handler.
    const paste = async (text: string) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/plain', text);
      boxes[0]!.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
      await fixture.whenStable();
    };
    return {
      fixture,
      host: fixture.componentInstance,
      boxes,
      paste,
      // An empty box reads as "_", so "12____" tells where the gaps are.
      shown: () => boxes.map((box) => box.value || '_').join(''),
      // Gives -1 when none of the boxes has the focus.
      focused: () => boxes.indexOf(document.activeElement as HTMLInputElement),
    };
  }

  it('goes from box to box while digits are typed, and reports each', async () => {
    const { host, boxes, shown, focused } = await start();
    boxes[0]!.focus();
    await userEvent.keyboard('1x234567');
    // The "x" is cleared from the second box and reports "1" once more. After the "6" there is no
    // next box, so the "7" lands in the last one and replaces its digit.
    expect(host.changes).toEqual(['1', '1', '12', '123', '1234', '12345', '123456', '123457']);
    expect([shown(), focused()]).toEqual(['123457', 5]);
    expect([host.code.value, host.code.touched]).toEqual(['123457', true]);
  });

  it.each([0, 1])('takes a new digit with the caret at %i', async (caret) => {
    const { boxes, shown, focused } = await start('987654');
    boxes[0]!.focus();
    // Undoes any selection, so that the box holds "19" or "91" after the key; the old 9 is taken
    // out of either, which leaves the 1.
    boxes[0]!.setSelectionRange(caret, caret);
    await userEvent.keyboard('1');
    expect([shown(), focused()]).toEqual(['187654', 1]);
  });

  it('goes back by Backspace once a box is empty', async () => {
    const { host, boxes, shown, focused } = await start('123');
    boxes[2]!.focus();
    // The third box still holds its 3, so the browser deletes it and the caret stays.
    await userEvent.keyboard('{Backspace}');
    expect([shown(), focused()]).toEqual(['12____', 2]);
    // Now the box is empty, so the key clears the one before it and moves there.
    await userEvent.keyboard('{Backspace}');
    expect([shown(), focused()]).toEqual(['1_____', 1]);
    // The first of these empties the first box; the second finds nothing before it and reports
    // nothing, hence three changes.
    await userEvent.keyboard('{Backspace}{Backspace}');
    expect([shown(), focused()]).toEqual(['______', 0]);
    expect(host.changes).toEqual(['12', '1', '']);
  });

  // Pasted digits fill from the first box and leave the rest: "12" over "987654" gives "127654",
  // with the focus on the last box filled. A text without digits moves no focus but still reports
  // the unchanged code.
  it.each([
    ['', '12-34 56', '123456', 5],
    ['987654', '12', '127654', 1],
    ['987654', 'none', '987654', -1],
  ])('over "%s", pasting "%s" gives %s', async (code, text, result, focus) => {
    const { host, paste, shown, focused } = await start(code);
    await paste(text);
    expect([shown(), host.changes, focused()]).toEqual([result, [result], focus]);
  });

  it('takes a copied code that an on-screen keyboard types in one go', async () => {
    const { fixture, boxes, shown, focused } = await start('987');
    const typing = { inputType: 'insertText', data: '123456' };
    // Sent to the second box, yet the code starts at the first: more than one character at once is
    // handled like a paste.
    boxes[1]!.dispatchEvent(new InputEvent('beforeinput', typing));
    await fixture.whenStable();
    expect([shown(), focused()]).toEqual(['123456', 5]);
  });

  // A written code is cut to the number of boxes but not filtered, so the "a" stays, and nothing
  // is emitted.
  it.each([
    ['12345678', '123456'],
    ['a1', 'a1____'],
    ['', '______'],
  ])('shows "%s" written by the form as %s', async (code, result) => {
    const { host, shown } = await start(code);
    expect([shown(), host.changes]).toEqual([result, []]);
  });

  it('names its boxes and can be disabled', async () => {
    const { fixture, host, boxes } = await start();
    host.code.disable();
    await fixture.whenStable();
    expect(boxes.every(({ disabled }) => disabled)).toBe(true);
    // Labels count from 1, the boxes from 0.
    expect(boxes[1]!.ariaLabel).toBe('Digit 2 of 6');
    expect(boxes[0]!.parentElement!.ariaLabel).toBe('Two-factor code');
  });
});
