/*
 * Adds and removes episodes and parts directly in the form array that the parent owns, so there is
 * no copy to hand back. Handlers find an episode by its index and reach its parts through
 * `partsOf`. New entries come from the factories in `tutorial-forms`, which give them the same
 * controls as loaded ones.
 */
import { Component, input } from '@angular/core';
import { LucidePlus, LucideTrash2 } from '@ui-kit/icons';
import { errorOf } from '../field-errors';
import { episodeHeading, partHeading } from './headings';
import { TitleEditorComponent } from './title-editor.component';
import { type CodeAndTutorialsForm, newEpisode, newPart } from './tutorial-forms';
import { TutorialPartComponent } from './tutorial-part.component';

/** Writes how a game was made, in episodes and their parts. */
@Component({
  selector: 'app-tutorials-editor',
  imports: [LucidePlus, LucideTrash2, TitleEditorComponent, TutorialPartComponent],
  templateUrl: './tutorials-editor.component.html',
  styleUrl: './tutorials-editor.component.css',
})
export class TutorialsEditorComponent {
  readonly episodes = input.required<CodeAndTutorialsForm>();

  /**
   * These aliases let the template call imported functions.
   */
  protected readonly errorOf = errorOf;
  protected readonly episodeHeading = episodeHeading;
  protected readonly partHeading = partHeading;
  protected readonly removeEpisode = $localize`:@@publishing.tutorials.removeEpisode:Remove this episode`;
  protected readonly removePart = $localize`:@@publishing.tutorials.removePart:Remove this part`;

  protected addNewCodeAndTutorialsEpisode(): void {
    this.episodes().push(newEpisode());
    // `push` updates value and validity but leaves the dirty flag alone, so it is set here.
    this.episodes().markAsDirty();
  }

  /**
   * The index must be that of an existing episode.
   */
  protected addNewCodeAndTutorialsPart(episode: number): void {
    this.partsOf(episode).push(newPart());
  }

  /**
   * Later parts move down by one, so an index from before the removal no longer fits them. An
   * episode may lose its last part; `episodesOf` then leaves it out.
   */
  protected deleteCodeAndTutorialsPart({ episode, part }: { episode: number; part: number }): void {
    this.partsOf(episode).removeAt(part);
  }

  protected deleteCodeAndTutorialsEpisode(episode: number): void {
    this.episodes().removeAt(episode);
  }

  /**
   * Returns the live array, not a copy: what callers push or remove changes the form.
   */
  private partsOf(episode: number) {
    return this.episodes().at(episode).controls.parts;
  }
}
