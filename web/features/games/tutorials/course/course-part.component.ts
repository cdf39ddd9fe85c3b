import { Component, computed, input, signal } from '@angular/core';
import { LucideMinus, LucidePlus } from '@ui-kit/icons';
import { partHeading } from '@features/publishing/shared/tutorials/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { SafePipe } from '@kernel/pipes/safe.pipe';
import type { TutorialPart } from '@kernel/records/tutorial';
import { CodeViewerComponent } from '@ui-kit/code-viewer/code-viewer.component';
import { CopyButtonComponent } from '@ui-kit/copy-button/copy-button.component';
import { partAnchor } from '../anchors';

/** A video, a piece of code or a text of a course. */
@Component({
  selector: 'app-course-part',
  imports: [CodeViewerComponent, CopyButtonComponent, LucideMinus, LucidePlus, SafePipe],
  templateUrl: './course-part.component.html',
  styleUrls: ['./fold.css', './course-part.component.css'],
})
export class CoursePartComponent {
  readonly part = input.required<TutorialPart>();
  /** Both count from 1. */
  readonly episodeNumber = input.required<number>();
  readonly number = input.required<number>();
  readonly isEpisodeOpen = input.required<boolean>();

  protected readonly isOpen = signal(true);
  protected readonly languageLabels = AppConstants.PROGRAMMING_LANGUAGES_LABELS;
  protected readonly heading = computed(() => partHeading(this.number(), this.part().title));
  protected readonly anchor = computed(() =>
    partAnchor(this.part(), this.episodeNumber(), this.number()),
  );
}
