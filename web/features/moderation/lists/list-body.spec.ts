/*
 * Checks where the keyboard focus goes when rows settle, vanish or become busy, what stays visible
 * when a reload fails, and when a text gets its unfolding button. Small host components put the
 * real list and text components in the page, and the tests act through their buttons or directly
 * on the list.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FoldedTextComponent } from './folded-text.component';
import { ListBodyComponent } from './list-body.component';
import { panelList } from './panel-list';

const rows = [{ id: 1 }, { id: 2 }, { id: 3 }];
/**
 * Replaced by the test of the failing reload and not set back, so tests that need loaded rows have
 * to run before that one.
 */
let answer = () => Promise.resolve({ rows, totalItems: 3 });

@Component({
  selector: 'app-list-host',
  imports: [ListBodyComponent],
  template: `
    <app-list-body [list]="list">
      <ul>
        @for (row of list.rows(); track row.id) {
          <li>
            <button (click)="list.settle(row.id, done)">{{ row.id }}</button>
            <input
              type="button"
              [disabled]="list.busyRows().has(row.id)"
              (click)="list.act(row.id, work, { onSuccess: done })"
            />
          </li>
        }
      </ul>
    </app-list-body>
  `,
})
class ListHostComponent {
  /**
   * The arrow function looks `answer` up at each load; passing `answer` itself would keep the
   * first one for good.
   */
  readonly list = panelList(() => answer());
  readonly done = () => Promise.resolve();
  finish?: () => void;
  /**
   * Stays pending until a test calls `finish`, which keeps the row busy for as long as the test
   * needs.
   */
  readonly work = () => new Promise<void>((resolve) => (this.finish = resolve));
}

describe('ListBodyComponent', () => {
  it('hands the focus of a settled row to the one that takes its place', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    const buttons = () => [...fixture.nativeElement.querySelectorAll('button')] as HTMLElement[];
    await vi.waitFor(() => expect(buttons()).toHaveLength(3));
    // Settling row 2, at place 1, leaves rows 1 and 3, and place 1 is now row 3. Settling that
    // leaves just row 1, so the place is cut back to 0.
    for (const next of ['3', '1']) {
      const [first, second] = buttons();
      (second ?? first)!.focus();
      (second ?? first)!.click();
      await vi.waitFor(() => expect(document.activeElement?.textContent).toBe(next));
    }
  });

  it('hands it to the next row also when one above has gone meanwhile', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    const { list } = fixture.componentInstance;
    await vi.waitUntil(() => list.rows().length === 3);
    // Tells a right place from a stale one. The focus is in row 2, at place 1; once row 1 goes,
    // the place must become 0. When row 2 goes too, place 0 is row 3, whereas a stale 1 would be
    // row 4.
    list.addRow({ id: 4 });
    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement).querySelectorAll('button')[1]!.focus();
    for (const id of [1, 2]) {
      list.removeRow(id);
      // Lets the list render between the removals, so that the place is counted again after the
      // first.
      await fixture.whenStable();
    }
    expect(document.activeElement?.textContent).toBe('3');
  });

  it('gives the focus back to a button that was disabled while its row was busy', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    const { list } = fixture.componentInstance;
    // An `input`, which the search for a row's next link or button doesn't match: the focus can
    // come back to it just by way of the remembered element.
    const button = await vi.waitUntil(
      () => (fixture.nativeElement as HTMLElement).querySelectorAll('input')[1],
    );
    button.focus();
    button.click();
    await vi.waitFor(() => expect(document.activeElement).toBe(document.body));
    // Makes the list render while the button is still disabled; the remembered element has to
    // survive that.
    list.removeRow(1);
    await fixture.whenStable();
    fixture.componentInstance.finish!();
    await vi.waitFor(() => expect(document.activeElement).toBe(button));
  });

  it('keeps the rows and says so when they cannot be loaded again', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    await fixture.whenStable();
    answer = () => Promise.reject(new Error('broken'));
    await fixture.componentInstance.list.reload();
    await fixture.whenStable();
    const { textContent } = fixture.nativeElement as HTMLElement;
    // The order matters: message, retry button, then the labels of the three kept rows run
    // together as "123". The `s` flag lets the dots cross line breaks.
    expect(textContent).toMatch(/could not be loaded.*Try again.*123/s);
  });
});

/**
 * Six lines just fill the fold and seven exceed it by one. The inner box clips its own overflow,
 * as a comment's box might.
 */
@Component({
  selector: 'app-text-host',
  imports: [FoldedTextComponent],
  template: `
    @for (lines of [6, 7]; track lines) {
      <app-folded-text>
        <div style="overflow: clip" [innerHTML]="'line<br>'.repeat(lines)"></div>
      </app-folded-text>
    }
  `,
})
class TextHostComponent {}

describe('FoldedTextComponent', () => {
  it('offers to show all of a text only where some of its lines are folded away, also in a box', async () => {
    const fixture = TestBed.createComponent(TextHostComponent);
    await fixture.whenStable();
    const texts = [...fixture.nativeElement.querySelectorAll('app-folded-text')] as HTMLElement[];
    // Waits for the long text first: the check on the short one would also pass before anything
    // had been measured.
    await vi.waitFor(() => expect(texts[1]!.textContent).toContain('Show all'));
    expect(texts[0]!.textContent).not.toContain('Show all');
  });
});
