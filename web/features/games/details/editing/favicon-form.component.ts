/*
 * Lets a developer choose a new icon for the game's page and save it. The chosen file goes
 * straight into the picture choice, with no cropping between, and the template shows its preview.
 * Save is enabled once the choice holds a file that is not invalid, and passes it to the editor as
 * an update of the favicon field.
 */
import { Component, inject } from '@angular/core';
import { ICONS } from '@kernel/browser/picture-file';
import { LucideImageUp } from '@ui-kit/icons/tool-icons';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { EditActionsComponent } from './edit-actions.component';
import { takeOverFocus } from './edit-place.directive';
import { GameEditor } from './game-editor';

const MEGABYTE = 1024 * 1024;

/** Replaces the icon that browsers show for the game's page. */
@Component({
  selector: 'app-favicon-form',
  imports: [EditActionsComponent, LucideImageUp, PictureErrorComponent],
  styleUrl: './picture-form.css',
  template: `
    <label class="picture">
      @if (favicon.preview(); as preview) {
        <img class="icon" alt="" [src]="preview" />
      }
      <span class="button button--small">
        <svg lucideImageUp [size]="18"></svg>
        <ng-container i18n="@@games.edit.selectFavicon">Select icon</ng-container>
      </span>
      <input
        #picker
        type="file"
        accept=".png,.ico,.jpg,.jpeg"
        class="visually-hidden"
        (click)="picker.value = ''"
        (change)="handleGameFavicon(picker.files)"
      />
    </label>
    <qg-picture-error [picture]="favicon" i18n="@@games.edit.faviconSize"
      >Favicon must be under 1MB</qg-picture-error
    >
    <app-edit-actions
      field="favicon"
      [canSave]="!!favicon.file() && !favicon.isInvalid()"
      (saved)="editor.updateGame('favicon', { favicon: favicon.file() })"
    />
  `,
})
export class FaviconFormComponent {
  protected readonly editor = inject(GameEditor);
  /**
   * At most 1,048,576 bytes. The error message in the template repeats this limit.
   */
  protected readonly favicon = new PictureChoice(MEGABYTE, ICONS);

  constructor() {
    takeOverFocus();
  }

  protected handleGameFavicon(files: FileList | null): void {
    // A closed file dialog leaves the list empty, and then the earlier choice stays. The call is
    // not awaited: the template follows the choice's signals instead.
    if (files?.[0]) void this.favicon.take(files[0]);
  }
}
