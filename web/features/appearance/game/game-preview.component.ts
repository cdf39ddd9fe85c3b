/*
 * Draws a small copy of a game's page that follows the styles being edited. The template takes the
 * current look from the store's signal, passes it through the readable pipe and gives each part
 * its own section; the comments part is handed on to a component of its own. Backgrounds are
 * nested, with the container drawn on top of the page background, so an opaque container hides
 * what lies behind it. Title, texts and pictures come from the game, while news, requirements and
 * the side bars are fixed examples.
 */
import { Component, inject, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import type { Game } from '@kernel/records/game';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { SampleCommentsComponent } from '../sample-comments.component';

/** The page of a game in small. */
@Component({
  selector: 'app-game-preview',
  imports: [ReadablePipe, SampleCommentsComponent, StyleBlockDirective],
  styleUrl: '../preview.css',
  styles: `
    .frame {
      padding: var(--space-2);
      border-radius: var(--radius-md);
    }

    .title-bar {
      margin: 0;
      padding: var(--space-1);
      border-radius: var(--radius-sm);
    }

    .pictures {
      display: grid;
      grid-template-columns: 5.5rem minmax(0, 1fr);
      gap: var(--space-2);
    }

    .pictures img {
      width: 100%;
      border-radius: var(--radius-sm);
      object-fit: cover;
    }

    .cover {
      aspect-ratio: 7 / 10;
    }

    .image {
      aspect-ratio: 16 / 9;
    }

    .download {
      display: block;
      margin-top: var(--space-1);
      padding: var(--space-1);
      border-radius: var(--radius-sm);
      background: var(--color-play);
      color: var(--color-on-play);
      font-weight: 600;
      text-align: center;
    }

    .description {
      max-height: 320px;
      overflow: hidden;
    }

    aside .card {
      margin: 0;
    }

    .bar {
      height: 1.5rem;
      margin-top: var(--space-2);
      border-radius: var(--radius-sm);
      background: var(--color-raised);
      color: var(--color-text);
    }
  `,
  template: `
    @let look = store.trustedCSSEdit() | readable;
    <div class="background" [qgStyleBlock]="look['background']">
      <div class="frame" [qgStyleBlock]="look['containerBackground']">
        <h4 class="title-bar" [qgStyleBlock]="look['titleBar']">{{ game().title }}</h4>
        <div class="columns">
          <div>
            <div class="pictures">
              <div>
                <img class="cover" [src]="pictures + game().cover" alt="" />
                <span
                  class="download"
                  [qgStyleBlock]="look['downloadButton']"
                  i18n="@@appearance.preview.download"
                >
                  DOWNLOAD
                </span>
              </div>
              @if (game().images[0]; as image) {
                <img class="image" [src]="pictures + image" alt="" />
              }
            </div>
            <section class="card description" [qgStyleBlock]="look['description']">
              <h4>{{ game().title }}</h4>
              <div [innerHTML]="game().description"></div>
            </section>
            <section class="card" [qgStyleBlock]="look['newsBackground']">
              <h4 i18n="@@appearance.preview.news">News and Announncements</h4>
              <p>Example new <span class="faint">December 16, 2024</span></p>
            </section>
            <section class="card" [qgStyleBlock]="look['requirements']">
              <h4 i18n="@@appearance.preview.requirements">Requirements</h4>
              <p><ng-container i18n="@@appearance.preview.os">OS: </ng-container>Example</p>
              <p>CPU: Example</p>
              <p>GPU: Example 3080</p>
            </section>
            <app-sample-comments [look]="look['comments']" />
          </div>
          <aside>
            <p class="card">{{ game().shortDescription }}</p>
            @for (bar of [1, 2, 3, 4, 5]; track bar) {
              <div class="bar"></div>
            }
          </aside>
        </div>
      </div>
    </div>
  `,
})
export class GamePreviewComponent {
  /**
   * Supplies content, never styles: those saved with the game are not read here. If images is
   * empty the large picture is left out and the cover stays. The description is rendered as HTML
   * and cut off at 320 pixels, so a long one cannot push the sections below it out of reach.
   */
  readonly game = input.required<Game>();
  /**
   * Resolved from the editor around this preview, which provides the store. Reading its signal in
   * the template is what makes the preview redraw when the look changes, so the component needs no
   * style input.
   */
  protected readonly store = inject(AppearanceEditorStore);
  /**
   * The closing slash lets the template append a bare file name: a cover named c.png gives the
   * bucket followed by /games/c.png. Cover and image are both requested under their plain names,
   * without a smaller size.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
}
