/*
 * Draws a small copy of a jam's page that follows the styles being edited. The template reads the
 * look from the store's signal through the readable pipe and hands sections to the elements they
 * style, so edits appear without a new input. Name, host, texts and pictures come from the jam;
 * the dates and the selection box are fixed examples. The countdown needs a moment in the future,
 * which is computed from the jam or made up.
 */
import { Component, computed, inject, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import type { Jam } from '@kernel/records/jam';
import { CountdownComponent } from '@ui-kit/countdown/countdown.component';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';

/** In milliseconds: some days, hours and minutes. */
const EXAMPLE_TIME = 310_500_000;

/** The page of a jam in small. */
@Component({
  selector: 'app-jam-preview',
  styleUrl: '../preview.css',
  styles: `
    .frame {
      width: 80%;
    }

    .banner {
      display: block;
      width: 100%;
      border-radius: var(--radius-sm);
    }

    .head {
      display: flex;
      gap: var(--space-3);
    }

    .head > div {
      flex: 1;
    }

    .icon {
      width: 4.5rem;
      height: 4.5rem;
      border-radius: var(--radius-sm);
    }

    /* Half of the small page is too narrow for one row. */
    qg-countdown {
      grid: auto / repeat(auto-fit, 4.5rem);
    }

    .join {
      display: inline-block;
      padding: var(--space-1) var(--space-3);
      border-radius: var(--radius-sm);
      background: var(--color-brand);
      color: var(--color-on-brand);
    }

    .box {
      padding: var(--space-2);
      border-radius: var(--radius-sm);
      background: var(--color-raised);
      color: var(--color-text);
    }

    .selection {
      min-height: 6rem;
    }

    .content {
      display: grid;
      gap: var(--space-3);
      background-color: var(--color-surface);
    }
  `,
  imports: [CountdownComponent, ReadablePipe, StyleBlockDirective],
  template: `
    @let look = store.trustedCSSEdit() | readable;
    <div class="background" [qgStyleBlock]="look['background']">
      <div class="frame">
        <img class="banner" [src]="pictures + jam().banner" [alt]="jam().name + ' banner'" />
        <div class="card content" [qgStyleBlock]="look['contentBackground']">
          <div class="head">
            <img class="icon" [src]="pictures + jam().icon" [alt]="jam().name + ' icon'" />
            <div>
              <h4 class="styleable" [qgStyleBlock]="look['titles']">{{ jam().name }}</h4>
              <p>
                <ng-container i18n="@@appearance.preview.host">Hosted by:</ng-container>
                {{ jam().creator.name }}
              </p>
              <p>{{ jam().description }}</p>
            </div>
            <div>
              <p i18n="@@appearance.preview.starts">Jam starts in:</p>
              <qg-countdown [targetDate]="start()" />
              <span class="join" [qgStyleBlock]="look['buttons']" i18n="@@appearance.preview.join"
                >Join</span
              >
            </div>
          </div>
          <div class="box">
            <strong i18n="@@appearance.preview.information">Information</strong>
            <p i18n="@@appearance.preview.dates">
              From <strong>june 12, 2012</strong> to <strong>june 24, 2012</strong>
            </p>
          </div>
          <div class="box selection" i18n="@@appearance.preview.selection">
            Example selection container
          </div>
          <div [innerHTML]="jam().text"></div>
        </div>
      </div>
    </div>
  `,
})
export class JamPreviewComponent {
  /**
   * Feeds both the template and the start below, so a new jam value also renews the countdown. Its
   * text is rendered as HTML, whereas its description is shown as plain text.
   */
  readonly jam = input.required<Jam>();
  /**
   * Comes from the editor that surrounds the preview; a store provided here would be a separate
   * one that never receives the edits.
   */
  protected readonly store = inject(AppearanceEditorStore);
  /**
   * File names follow directly after the slash, for the banner as for the icon.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/jams/`;
  /** A jam without a start ahead shows how it would look. */
  protected readonly start = computed(() => {
    // A missing date becomes an empty text, which parses to NaN. Any comparison with NaN is false,
    // so it takes the same path as a start in the past.
    const start = Date.parse(this.jam().startDate ?? '');
    // The example lies 310,500,000 ms ahead, which is 3 days, 14 hours and 15 minutes. The clock
    // is no signal, so the result stays cached until the jam changes; without that cache the
    // made-up target would move forward at each check and the countdown would never run down.
    return new Date(start > Date.now() ? start : Date.now() + EXAMPLE_TIME);
  });
}
