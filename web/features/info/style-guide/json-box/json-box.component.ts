/*
 * Prints a block of declarations as a quoted list between braces, with a comma after every pair
 * but the last. The input is turned into pairs by a computed value, so the output follows whenever
 * the block changes.
 */
import { Component, computed, input } from '@angular/core';
import type { CssDeclarations } from '@kernel/records/appearance';

/** A style block as users write it. */
@Component({
  selector: 'qg-json-box',
  template: `
    <span>{{ '{' }}</span>
    @for (pair of pairs(); track $index) {
      <div>
        <b>'{{ pair[0] }}'</b>: <i>'{{ pair[1] }}'</i>{{ $last ? '' : ',' }}
      </div>
    }
    <span>{{ '}' }}</span>
  `,
  styleUrl: './json-box.component.css',
})
export class JsonBoxComponent {
  /**
   * A list of pairs may repeat a key, which an object cannot; rows are therefore tracked by index.
   */
  readonly block = input.required<CssDeclarations | readonly (readonly [string, string])[]>();

  protected readonly pairs = computed(() => {
    const block = this.block();
    return Array.isArray(block) ? block : Object.entries(block);
  });
}
