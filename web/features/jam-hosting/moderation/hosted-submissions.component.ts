/*
 * Shows the submissions of a jam with a search field and a pager, and lets a host remove a game
 * after a confirmation. Enter in the search field, a turn of the pager and the first display all
 * go through getPage, which sets the page and then loads it. Remove first notes the game in a
 * signal and opens the dialog, and the confirmation then hands that game to the store. The store
 * belongs to this component, so its list and page end with it.
 */
import { Component, type OnInit, inject, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucideX } from '@ui-kit/icons';
import type { JamSubmission } from '@kernel/records/jam';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { HostedGameComponent } from '../game-card.component';
import { HostedSubmissionsStore } from './hosted-submissions.store';

/** The games of the jam, which its hosts may take out. */
@Component({
  selector: 'app-hosted-submissions',
  imports: [
    DeleteConfirmDialog,
    DialogComponent,
    HostedGameComponent,
    LoadFailedComponent,
    LoaderComponent,
    LucideX,
    PagerComponent,
    ReactiveFormsModule,
  ],
  providers: [HostedSubmissionsStore],
  styleUrl: './lists.css',
  template: `
    @let isLoading = store.isLoading('submissions');
    <div class="bar">
      @if (isLoading) {
        <qg-loader />
      } @else {
        <!-- The same in every language. -->
        <strong>Total submissions: {{ store.totalItems() }}</strong>
      }
      <input
        type="search"
        maxlength="200"
        class="input"
        placeholder="Search submissions (press enter)"
        i18n-placeholder="@@jam-hosting.mod.searchSubmissions"
        aria-label="Search submissions (press enter)"
        i18n-aria-label="@@jam-hosting.mod.searchSubmissions"
        [formControl]="searchInput"
        (keydown.enter)="getPage(1)"
      />
    </div>

    @if (store.hasFailed('submissions')) {
      <qg-load-failed (retry)="store.retry('submissions')">
        <ng-container i18n="@@jam-hosting.selection.failed"
          >The submissions could not be loaded.</ng-container
        >
      </qg-load-failed>
    } @else {
      <div class="card-grid" [attr.aria-busy]="isLoading">
        @for (game of store.jamSubmissions(); track game) {
          <app-hosted-game [game]="game">
            <button
              type="button"
              class="button button--danger button--small"
              [disabled]="store.isLoading('change')"
              (click)="leaving.set(game); removal.open()"
            >
              <svg lucideX [size]="16"></svg>
              <ng-container i18n="@@jam-hosting.mod.remove">Remove</ng-container>
            </button>
          </app-hosted-game>
        } @empty {
          @if (isLoading) {
            <div class="place skeleton"></div>
          } @else if (store.isLoaded('submissions')) {
            <p i18n="@@jam-hosting.mod.noSubmissions">No submissions found</p>
          }
        }
      </div>
      <qg-pager [page]="store.page()" [maxPages]="store.maxPages()" (turn)="getPage($event)" />
    }

    <qg-dialog #removal>
      <qg-delete-confirm-dialog [dialog]="removal" (confirmed)="removeJamSubmission(leaving()!)">
        <p class="notice notice--danger" i18n="@@jam-hosting.mod.removeGame">
          {{ leaving()?.title }} will leave the jam, and its answers and votes will be lost
        </p>
      </qg-delete-confirm-dialog>
    </qg-dialog>
  `,
})
export class HostedSubmissionsComponent implements OnInit {
  /**
   * Read at the time of each request. A different id does not by itself load the games of the
   * other jam.
   */
  readonly jamId = input.required<number>();

  protected readonly store = inject(HostedSubmissionsStore);
  private readonly toasts = inject(ToastService);
  /**
   * Typing alone loads nothing. The text is read when a page is asked for, and being non-nullable
   * it can go to the store as a plain string.
   */
  protected readonly searchInput = new FormControl('', { nonNullable: true });
  /** The game that the host is asked about. */
  protected readonly leaving = signal<JamSubmission | undefined>(undefined);

  /**
   * The first load waits for this hook because a required input has no value in the constructor
   * yet, and reading it there throws.
   */
  ngOnInit(): void {
    this.getPage(1);
  }

  /**
   * A new search asks for page 1, since the page reached in the old results may not exist in the
   * new ones.
   */
  protected getPage(page: number): void {
    // Has to come before the load, which is given no page number and relies on the paging kept in
    // the store.
    this.store.setPage(page);
    void this.store.getJamSubmissions(this.jamId(), this.searchInput.value);
  }

  /**
   * The store has already taken the game off its list when onSuccess runs, so the length checked
   * below is the one after the removal. As long as one game is left, nothing is loaded again and
   * the page is just shorter; with the last one gone, the current page is asked for anew.
   */
  protected removeJamSubmission(game: JamSubmission): void {
    void this.store.removeJamSubmission(this.jamId(), game, {
      onSuccess: () => {
        this.toasts.success(
          SUCCESS,
          $localize`:@@jam-hosting.mod.withdrawn:Submission removed from jam`,
        );
        // Others may move up from the next page.
        if (!this.store.jamSubmissions().length) this.getPage(this.store.page());
      },
    });
  }
}
