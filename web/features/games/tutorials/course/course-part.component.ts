/*
 * Shows one part of a course and lets it fold, alone or with its episode. Whether it is visible
 * decides which HTML a text yields: processed for display, or the raw content. After rendering, an
 * effect replaces the frame placeholders in the text's element, and it runs again when the HTML or
 * the element changes.
 */
import {
  Component,
  ElementRef,
  EnvironmentInjector,
  afterRenderEffect,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { LucideMinus, LucidePlus } from '@ui-kit/icons';
import { partHeading } from '@features/publishing/shared/tutorials/index';
import { HtmlReader } from '@kernel/browser/html-reader';
import { AppConstants } from '@kernel/environment/app-constants';
import { SafePipe } from '@kernel/pipes/safe.pipe';
import type { TutorialPart } from '@kernel/records/tutorial';
import { CodeViewerComponent } from '@ui-kit/code-viewer/code-viewer.component';
import { CopyButtonComponent } from '@ui-kit/copy-button/copy-button.component';
import { replaceFramePlaceholders } from '@ui-kit/trusted-iframe/frame-placeholders';
import { processDescription } from '@ui-kit/trusted-iframe/process-description';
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
  /**
   * Both folds must be open. The part keeps its own state while the episode is closed, so a part
   * folded before is still folded when the episode opens again.
   */
  protected readonly isShown = computed(() => this.isOpen() && this.isEpisodeOpen());
  protected readonly languageLabels = AppConstants.PROGRAMMING_LANGUAGES_LABELS;
  protected readonly heading = computed(() => partHeading(this.number(), this.part().title));
  /**
   * A title is used as it is; the third part of episode 2, if untitled, gets "episode2part3".
   */
  protected readonly anchor = computed(() =>
    partAnchor(this.part(), this.episodeNumber(), this.number()),
  );

  private readonly reader = inject(HtmlReader);
  private readonly textBox = viewChild<ElementRef<HTMLElement>>('text');
  /** A text; folded away, it has no videos, which would go on playing. */
  protected readonly html = computed(() => {
    const { content } = this.part();
    return this.isShown() ? processDescription(content, this.reader) : content;
  });

  constructor() {
    // Taken here because `inject` works only during construction, while the effect below runs
    // later.
    const application = inject(EnvironmentInjector);
    afterRenderEffect(() => {
      // Read only to make the effect depend on it: new HTML brings new placeholders, which need
      // replacing again.
      this.html();
      const text = this.textBox()?.nativeElement;
      // The query finds nothing while no element named `text` is rendered, and then there is
      // nothing to replace.
      if (text) replaceFramePlaceholders(text, application);
    });
  }
}
