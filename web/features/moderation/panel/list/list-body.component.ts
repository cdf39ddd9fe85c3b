/*
 * Chooses between four views of a list: a failure with a retry button, the projected rows, a
 * placeholder while loading, or a note that there is nothing. The order of the checks matters: a
 * failure goes before rows, and rows go before loading, so a reload doesn't replace rows that are
 * already there.
 */
import { Component, type OnInit, computed, inject, input } from '@angular/core';
import { LucideCoffee, LucideCloudOff } from '@ui-kit/icons';
import { type ListName, ModerationPanelStore } from '../moderation-panel.store';

/** Loads a list when its tab is opened, and stands in for rows that are not there. */
@Component({
  selector: 'app-list-body',
  imports: [LucideCloudOff, LucideCoffee],
  styles: `
    .skeleton {
      height: 14rem;
    }

    p {
      margin: 0;
    }
  `,
  template: `
    @if (store.failedList() === list()) {
      <div class="card empty-state" role="alert">
        <svg lucideCloudOff [size]="56"></svg>
        <p>This list could not be loaded.</p>
        <button type="button" class="button" (click)="store.reload(list())">Try again</button>
      </div>
    } @else if (!isEmpty()) {
      <ng-content />
    } @else if (store.state() === 'loading') {
      <div class="skeleton" aria-busy="true"></div>
    } @else {
      <div class="card empty-state">
        <svg lucideCoffee [size]="56"></svg>
        <p>Nothing to do here.</p>
        <ng-content select="[slot=empty]" />
      </div>
    }
  `,
})
export class ListBodyComponent implements OnInit {
  readonly list = input.required<ListName>();

  protected readonly store = inject(ModerationPanelStore);
  /**
   * Finds the list by its name, and follows when the list input changes.
   */
  protected readonly isEmpty = computed(() => this.store[this.list()]().length === 0);

  /**
   * A required input has no value yet in the constructor, so the load waits for this hook.
   */
  ngOnInit(): void {
    void this.store.reload(this.list());
  }
}
