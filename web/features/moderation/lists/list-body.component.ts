import { Component, type OnInit, input } from '@angular/core';
import { LucideCoffee } from '@ui-kit/icons';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import type { ShownList } from './panel-list';

/** Loads a list when it is opened, and stands in for rows that are not there. */
@Component({
  selector: 'app-list-body',
  imports: [LoadFailedComponent, LucideCoffee],
  styles: `
    .skeleton {
      height: 14rem;
    }

    .card {
      margin-bottom: var(--space-5);
    }

    p {
      margin: 0;
    }
  `,
  template: `
    @if (list().hasFailed('rows')) {
      <qg-load-failed class="card" (retry)="list().retry('rows')">
        This list could not be loaded.
      </qg-load-failed>
    }
    @if (list().rows().length) {
      <ng-content />
    } @else if (list().isLoading('rows')) {
      <div class="skeleton" aria-busy="true"></div>
    } @else if (list().isLoaded('rows')) {
      <div class="card empty-state">
        <svg lucideCoffee [size]="56"></svg>
        <p>{{ list().title() ? 'Nothing found.' : 'Nothing to do here.' }}</p>
        <ng-content select="[slot=empty]" />
      </div>
    }
  `,
})
export class ListBodyComponent implements OnInit {
  readonly list = input.required<ShownList>();

  ngOnInit(): void {
    void this.list().reload();
  }
}
