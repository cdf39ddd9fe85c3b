/*
 * Draws a small, inert copy of an event's page that follows the styles being edited. The template
 * reads the store's trustedCSSEdit signal, passes it through the readable pipe and hands each
 * styled element its own section, so a change in the store redraws the preview without any input
 * changing. Real data fills the banner, the description, the link icons and the pictures of one
 * game; fixed example texts fill the rest. The two turn buttons share one section, so they look
 * alike.
 */
import { Component, inject, input } from '@angular/core';
import { LucideGlobe, LucideSearch } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { EventGame, ShownEvent } from '@kernel/records/event';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';

/** The page of an event in small. */
@Component({
  selector: 'app-event-preview',
  imports: [LucideGlobe, LucideSearch, ReadablePipe, SrcsetPipe, StyleBlockDirective],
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

    .card {
      background-color: var(--color-surface);
    }

    .person,
    .makers {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
    }

    .person {
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-md);
      background-color: var(--color-raised);
      color: var(--color-text);
    }

    .person img,
    .makers img {
      border-radius: 50%;
    }

    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
    }

    .search {
      display: flex;
      gap: var(--space-2);
      justify-content: space-between;
      min-width: 10rem;
      padding: var(--space-1) var(--space-2);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-sm);
      color: var(--color-text-faint);
    }

    .game {
      position: relative;
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: var(--space-3);
      overflow: hidden;
      margin-block: var(--space-2);
      border-radius: var(--radius-md);
      background-color: var(--color-raised);
      color: var(--color-text);
    }

    .cover {
      object-fit: cover;
    }

    .scene {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
      opacity: 0.15;
    }

    .words {
      position: relative;
      padding: var(--space-3);
    }

    .words .chip {
      margin-right: var(--space-1);
      font-size: inherit;
    }

    .turn {
      display: inline-block;
      margin-right: var(--space-2);
      padding: var(--space-1) var(--space-3);
      border-radius: var(--radius-sm);
      background: var(--color-brand);
    }

    .links {
      display: flex;
      gap: var(--space-2);
    }
  `,
  template: `
    @let look = store.trustedCSSEdit() | readable;
    @let sample = games()[0];
    <div class="background" [qgStyleBlock]="look['background']">
      <div class="frame">
        <img
          class="banner"
          [src]="bucket + '/events/' + event().id + '/' + event().banner"
          [alt]="event().name + ' banner'"
        />
        <section class="card" [qgStyleBlock]="look['developersBackground']">
          <span class="person" [qgStyleBlock]="look['developers']">
            <img [src]="portrait" alt="" width="60" height="60" loading="lazy" />
            <span i18n="@@appearance.preview.developer">Example developer</span>
          </span>
        </section>
        <section class="card" [qgStyleBlock]="look['gamesBackground']">
          <div class="head">
            <h4 i18n="@@appearance.event.games">Games</h4>
            <span class="search" [qgStyleBlock]="look['search']">
              <ng-container i18n="@@appearance.preview.search">Search games</ng-container>
              <svg lucideSearch [size]="14"></svg>
            </span>
          </div>
          <div class="game" [qgStyleBlock]="look['games']">
            @if (sample) {
              @if (sample.images[0]; as image) {
                <img class="scene" [src]="pictures + (image | srcset: 'small')" alt="" />
              }
              <img
                class="cover"
                [src]="pictures + (sample.cover | srcset: 'small')"
                alt=""
                width="126"
                height="180"
                loading="lazy"
              />
            }
            <div class="words">
              <h4>Example Game</h4>
              <p>Example description of this awesome game!</p>
              <p><span class="chip">VR</span><span class="chip">Horror</span></p>
              <span class="makers">
                <img [src]="portrait" alt="" width="30" height="30" loading="lazy" />
                <ng-container i18n="@@appearance.preview.makers">Game made by:</ng-container>
                Example Dev
              </span>
            </div>
          </div>
          <span class="turn" [qgStyleBlock]="look['buttons']" i18n="@@appearance.preview.previous"
            >Previous</span
          >
          <span class="turn" [qgStyleBlock]="look['buttons']" i18n="@@appearance.preview.next"
            >Next</span
          >
        </section>
        @if (event().frontDescription; as description) {
          <section
            class="card rich-text"
            [qgStyleBlock]="look['description']"
            [innerHTML]="description"
          ></section>
        }
        <p class="links">
          @if (event().instagramLink) {
            <img src="assets/icons/instagram.svg" alt="Instagram" width="20" height="20" />
          }
          @if (event().twitterLink) {
            <img src="assets/icons/x.svg" alt="X" width="20" height="20" />
          }
          @if (event().webLink) {
            <svg lucideGlobe [size]="20"></svg>
          }
        </p>
      </div>
    </div>
  `,
})
export class EventPreviewComponent {
  /**
   * Supplies content only; the styles come from the store. An event without a frontDescription
   * gets no description section at all, so the styles of that section have nothing to show on. The
   * link icons depend on whether a link is set, and they lead nowhere.
   */
  readonly event = input.required<ShownEvent>();
  /**
   * Just the first game is used, and only for its pictures. With an empty list the game card still
   * appears with its example texts, so its section can be styled; a game without images loses the
   * faint scene behind the words but keeps its cover.
   */
  readonly games = input.required<readonly EventGame[]>();
  /**
   * Has to be the instance that the surrounding editor provides, since that one holds the styles
   * being typed. A provider on this component would give it a store of its own, which the editor
   * never opens.
   */
  protected readonly store = inject(AppearanceEditorStore);
  /**
   * Templates reach only members of the class, so the constant is repeated as a field. It is
   * joined with slashes in the template: event 7 with the banner b.png gives the bucket followed
   * by /events/7/b.png.
   */
  protected readonly bucket = AppConstants.BUCKET;
  /**
   * Ends in a slash because file names are appended directly. In the template the srcset pipe
   * stands in parentheses with the name, as a pipe binds weaker than +, and without them it would
   * receive the whole joined address.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
  /**
   * Serves both the example developer at 60 pixels and the maker line of the game card at 30, so
   * neither needs a real user.
   */
  protected readonly portrait = `${AppConstants.BUCKET}/users/default-avatar.svg`;
}
