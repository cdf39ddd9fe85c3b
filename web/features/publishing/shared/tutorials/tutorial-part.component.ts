import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { CodeViewerComponent } from '@ui-kit/code-viewer/code-viewer.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { errorOf } from '../field-errors';
import { richTextConfig } from '../rich-text-config';
import type { EpisodePart } from './tutorial-forms';

const LABELS = AppConstants.CODE_AND_TUTORIALS_TYPE_LOCALES;

/** One part of a tutorial: a video, a piece of code or a text. What was typed as one stays as another. */
@Component({
  selector: 'app-tutorial-part',
  imports: [CodeViewerComponent, DropdownComponent, ReactiveFormsModule, RichTextComponent],
  templateUrl: './tutorial-part.component.html',
  styleUrl: './tutorial-part.component.css',
})
export class TutorialPartComponent {
  readonly part = input.required<EpisodePart>();
  /** Tells the fields of this part from those of others. */
  readonly key = input.required<string>();

  protected readonly errorOf = errorOf;
  protected readonly labels = LABELS;
  protected readonly codeAndTutorialTypes = (['video', 'code', 'text'] as const).map((value) => ({
    label: LABELS[value],
    value,
  }));
  protected readonly languagesDropdown = AppConstants.PROGRAMMING_LANGUAGES;
  protected readonly toolbar = richTextConfig;
}
