import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FoldedTextComponent } from './folded-text.component';
import { ListBodyComponent } from './list-body.component';
import { panelList } from './panel-list';

const rows = [{ id: 1 }, { id: 2 }, { id: 3 }];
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
          </li>
        }
      </ul>
    </app-list-body>
  `,
})
class ListHostComponent {
  readonly list = panelList(() => answer());
  readonly done = () => Promise.resolve();
}

describe('ListBodyComponent', () => {
  it('hands the focus of a settled row to the one that takes its place', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    const buttons = () => [...fixture.nativeElement.querySelectorAll('button')] as HTMLElement[];
    await vi.waitFor(() => expect(buttons()).toHaveLength(3));
    for (const next of ['3', '1']) {
      const [first, second] = buttons();
      (second ?? first)!.focus();
      (second ?? first)!.click();
      await vi.waitFor(() => expect(document.activeElement?.textContent).toBe(next));
    }
  });

  it('keeps the rows and says so when they cannot be loaded again', async () => {
    const fixture = TestBed.createComponent(ListHostComponent);
    await fixture.whenStable();
    answer = () => Promise.reject(new Error('broken'));
    await fixture.componentInstance.list.reload();
    await fixture.whenStable();
    const { textContent } = fixture.nativeElement as HTMLElement;
    expect(textContent).toMatch(/could not be loaded.*Try again.*123/s);
  });
});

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
    await vi.waitFor(() => expect(texts[1]!.textContent).toContain('Show all'));
    expect(texts[0]!.textContent).not.toContain('Show all');
  });
});
