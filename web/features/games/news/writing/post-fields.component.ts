import { Component, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { LucideImagePlus } from '@ui-kit/icons/tool-icons';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { TEXT_TOOLS } from '@ui-kit/rich-text/rich-text-tools';
import type { PostDraft } from './post-draft';

/** The fields in which news are written, for the first time or again. */
@Component({
  selector: 'app-post-fields',
  imports: [FormField, LucideImagePlus, PictureErrorComponent, RichTextComponent],
  templateUrl: './post-fields.component.html',
  styleUrl: './post-fields.component.css',
})
export class PostFieldsComponent {
  readonly form = input.required<FieldTree<PostDraft>>();
  readonly cover = input.required<PictureChoice>();
  /** Address of the cover that the post has now. */
  readonly currentCover = input<string>();
  /** Invites to pick a cover. */
  readonly selectCoverLocale = input.required<string>();

  protected readonly toolbar = [...TEXT_TOOLS, 'media'] as const;

  protected handleCoverFile(files: FileList | null): void {
    // Whoever leaves the picker without a choice keeps the earlier one.
    if (files?.[0]) void this.cover().take(files[0]);
  }
}
