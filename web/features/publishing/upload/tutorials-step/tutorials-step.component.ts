import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { LucidePlus, LucideTrash2 } from '@lucide/angular';
import { UploadForms } from '../upload-forms';
import { TitleEditorComponent } from './title-editor.component';
import { TutorialPartComponent } from './tutorial-part.component';

/** How the game was made, told in episodes and their parts. */
@Component({
  selector: 'app-upload-tutorials-step',
  imports: [
    LucidePlus,
    LucideTrash2,
    ReactiveFormsModule,
    TitleEditorComponent,
    TutorialPartComponent,
  ],
  templateUrl: './tutorials-step.component.html',
  styleUrls: ['../step.css', './tutorials-step.component.css'],
})
export class TutorialsStepComponent {
  protected readonly forms = inject(UploadForms);
  protected readonly episodes = this.forms.codeAndTutorialsForm;
  protected readonly removeEpisode = $localize`:@@publishing.tutorials.removeEpisode:Remove this episode`;
  protected readonly removePart = $localize`:@@publishing.tutorials.removePart:Remove this part`;

  protected addNewCodeAndTutorialsEpisode(): void {
    this.episodes.push(this.forms.newEpisode());
    this.episodes.markAsDirty();
  }

  protected addNewCodeAndTutorialsPart(episode: number): void {
    this.episodes.at(episode).controls.parts.push(this.forms.newPart());
  }

  protected deleteCodeAndTutorialsPart({ episode, part }: { episode: number; part: number }): void {
    this.episodes.at(episode).controls.parts.removeAt(part);
  }

  protected deleteCodeAndTutorialsEpisode(episode: number): void {
    this.episodes.removeAt(episode);
  }

  protected episodeHeading(number: number, title: string): string {
    return title
      ? $localize`:@@publishing.tutorials.titledEpisode:Episode ${number}:number: - ${title}:title:`
      : $localize`:@@publishing.tutorials.episode:Episode ${number}:number:`;
  }

  protected partHeading(number: number, title: string): string {
    return title
      ? $localize`:@@publishing.tutorials.titledPart:Part ${number}:number: - ${title}:title:`
      : $localize`:@@publishing.tutorials.part:Part ${number}:number:`;
  }
}
