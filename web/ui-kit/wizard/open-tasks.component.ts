import { Component, input } from '@angular/core';

/** Says why a button is off: what is still to be done. */
@Component({
  selector: 'qg-open-tasks',
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      font-size: var(--text-sm);
    }

    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }
  `,
  template: `
    <strong><ng-content /></strong>
    <ul class="plain-list">
      @for (task of tasks(); track task) {
        <li class="chip">{{ task }}</li>
      }
    </ul>
  `,
})
export class OpenTasksComponent {
  readonly tasks = input.required<readonly string[]>();
}
