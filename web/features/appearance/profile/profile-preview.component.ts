/*
 * Draws a small profile page that follows the styles while they are edited. The template passes
 * the store's trustedCSSEdit through the readable pipe and gives each section's part to the
 * element it belongs to, by the style block directive or, for the comments, by an input of the
 * sample comments. Data flows one way: the preview reads the store and reports nothing back. Name,
 * pictures, date and biography come from the user's profile, while the headings, the entries of
 * the column and the interests are fixed samples.
 */
import { DatePipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { ReadablePipe } from '@kernel/pipes/readable.pipe';
import type { ProfileUser } from '@kernel/records/profile';
import { StyleBlockDirective } from '@ui-kit/directives/style-block.directive';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { SampleCommentsComponent } from '../sample-comments.component';

/** A profile page in small. */
@Component({
  selector: 'app-profile-preview',
  imports: [DatePipe, ReadablePipe, SampleCommentsComponent, StyleBlockDirective],
  styleUrl: '../preview.css',
  styles: `
    .banner {
      display: block;
      width: 100%;
      aspect-ratio: 11 / 3;
      border-radius: var(--radius-md);
      object-fit: cover;
    }

    .user {
      display: flex;
      gap: var(--space-3);
      margin: 0;
    }

    .user > div {
      min-width: 0;
      flex: 1;
    }

    .avatar {
      width: 80px;
      height: 80px;
      border-radius: 50%;
      object-fit: cover;
    }

    .biography {
      white-space: pre-line;
      overflow-wrap: anywhere;
    }

    .column {
      margin: 0;
    }

    .entry {
      padding: var(--space-1) var(--space-2);
      border-radius: var(--radius-sm);
    }

    .chip {
      margin-right: var(--space-1);
      padding: 0 var(--space-2);
      font-size: inherit;
    }
  `,
  template: `
    @let look = store.trustedCSSEdit() | readable;
    @let user = userProfile();
    <div class="background" [qgStyleBlock]="look['background']">
      <div class="frame">
        @if (user.banner) {
          <img class="banner" [src]="pictures + user.banner" alt="" />
        }
        <div class="columns styleable" [qgStyleBlock]="look['profileBackground']">
          <div>
            <section class="card user" [qgStyleBlock]="look['userInfo']">
              <img class="avatar" [src]="pictures + user.avatar" alt="" />
              <div>
                <h4>{{ user.nick }}</h4>
                <p i18n="@@appearance.preview.since">
                  Since: {{ user.registerDate | date: 'mediumDate' }}
                </p>
                <p class="biography styleable" [qgStyleBlock]="look['biography']">
                  {{ user.biography }}
                </p>
              </div>
            </section>
            <h4 class="styleable" [qgStyleBlock]="look['titles']" i18n="@@appearance.preview.games">
              Uploaded games
            </h4>
            <h4 i18n="@@appearance.preview.comments">Comments (3)</h4>
            <app-sample-comments [look]="look['comments']" />
          </div>
          <aside class="card column" [qgStyleBlock]="look['column']">
            <p class="entry" [qgStyleBlock]="look['titles']" i18n="@@appearance.preview.profile">
              Profile
            </p>
            <p
              class="entry"
              [qgStyleBlock]="look['titles']"
              i18n="@@appearance.preview.manageGames"
            >
              Manage games
            </p>
            <p class="entry" [qgStyleBlock]="look['titles']" i18n="@@appearance.preview.settings">
              Settings
            </p>
            <h4 i18n="@@appearance.preview.interests">Interests</h4>
            <span class="chip">Blender</span>
            <span class="chip">C++</span>
          </aside>
        </div>
      </div>
    </div>
  `,
})
export class ProfilePreviewComponent {
  /**
   * Supplies the content only; its own style is not read here, so unsaved changes show up through
   * the store alone. A missing banner leaves out its image.
   */
  readonly userProfile = input.required<ProfileUser>();
  /**
   * Inside the profile editor this is the instance which that editor provides, the same one the
   * panel works on, and so an edit there is seen here at once. The look for titles is used in four
   * places, the heading of the games and the three entries of the column, so one change to it
   * restyles them all.
   */
  protected readonly store = inject(AppearanceEditorStore);
  /**
   * Ends in a slash because the template appends the file name directly: an avatar a.png is looked
   * up as the bucket followed by /users/a.png.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
}
