/*
 * Previews the winners of a jam and, once the host confirms, ends the jam. The preview is loaded
 * as soon as the jam's id is known, whether or not the dialog is open, and the template tells
 * apart a failed load, an empty result and a list of positions. Confirming goes through the store;
 * success closes the dialog and tells the parent. The store and the handler of the preview query
 * are provided by the component itself.
 */
import { Component, effect, inject, input, output } from '@angular/core';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { GetJamResultsPreviewHandler } from '../jam-details.handlers';
import { FinishJamDialogStore } from './finish-jam-dialog.store';

/** Shows hosts what the results will be, and closes the jam. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'confirm-finish-jam-dialog',
  imports: [DialogHeaderComponent, GamePicturePipe, LoadFailedComponent],
  providers: [FinishJamDialogStore, provideQueryBus([GetJamResultsPreviewHandler])],
  styles: `
    .games {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-4);
      margin-bottom: var(--space-4);
    }

    figure {
      width: 150px;
      margin: 0;
      text-align: center;
    }

    img {
      border-radius: var(--radius-md);
      object-fit: cover;
    }

    figcaption {
      margin-top: var(--space-2);
      font-weight: 500;
    }
  `,
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@jams.finish.title"
      >Confirm finish</qg-dialog-header
    >
    <p i18n="@@jams.finish.text">
      Confirm finish and end jam, here is a previsualization of the winners of the jam if there was
      any voting. If there is any ties, hosts will be able to untie submissions after confirmation
      and results published.
    </p>
    @for (position of store.resultsPreview(); track $index) {
      @if (position.length > 1) {
        <h3 i18n="@@jams.finish.ties">{{ $index + 1 }}º position - Ties</h3>
      } @else if (position.length) {
        <h3 i18n="@@jams.finish.position">{{ $index + 1 }}º position</h3>
      }
      <div class="games">
        @for (game of position; track $index) {
          <figure>
            <img
              [src]="game.cover | gamePicture: 'large' : game.isPendingGame"
              [alt]="game.title + ' image'"
              width="150"
              height="215"
            />
            <figcaption>{{ game.title }}</figcaption>
          </figure>
        }
      </div>
    } @empty {
      @if (store.hasFailed('preview')) {
        <qg-load-failed (retry)="store.retry('preview')" />
      } @else if (store.isLoaded('preview')) {
        <p class="notice" i18n="@@jams.finish.none">No winners to show.</p>
      }
    }
    <footer class="dialog-footer dialog-footer--end">
      <button type="button" class="button" (click)="dialog().close()" i18n="@@jams.cancel">
        Cancel
      </button>
      <button
        type="button"
        class="button button--primary"
        [disabled]="store.isLoading('finish')"
        (click)="finishJam()"
        i18n="@@jams.confirm"
      >
        Confirm
      </button>
    </footer>
  `,
})
export class DialogConfirmFinishJam {
  /**
   * The dialog around this content, handed in because the content has to close it.
   */
  readonly dialog = input.required<DialogComponent>();
  readonly jamId = input.required<number>();
  /**
   * Emitted after the jam has ended, so that the parent can react; cancelling doesn't emit it.
   */
  readonly finished = output<void>();

  /**
   * The template reads resultsPreview as one list of games per position, in order. For [[A], [B,
   * C]] it heads A with "1º position" and B and C with "2º position - Ties". An empty inner list
   * gets no heading. An empty outer list may mean that the load is still running, has failed or
   * found nothing, which is why the request is asked for its state there.
   */
  protected readonly store = inject(FinishJamDialogStore);
  private readonly toasts = inject(ToastService);

  constructor() {
    // Required inputs have no value yet in the constructor; the effect runs later, when they are
    // set, and again if the id changes.
    effect(() => void this.store.getResultsPreview(this.jamId()));
  }

  /**
   * Closing and emitting hang on success, so after a failure the dialog is still open for another
   * try. The button is disabled while 'finish' is loading, which keeps a second click from sending
   * twice.
   */
  protected finishJam(): void {
    void this.store.finishJam(this.jamId(), {
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@jams.finish.done:Jam ended correctly`);
        this.dialog().close();
        this.finished.emit();
      },
    });
  }
}
