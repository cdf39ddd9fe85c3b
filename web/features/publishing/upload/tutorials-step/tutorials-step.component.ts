/*
 * Passes the shared form of episodes to the editor.
 */
import { Component, inject } from '@angular/core';
import { TutorialsEditorComponent } from '../../shared/tutorials/tutorials-editor.component';
import { UploadForms } from '../upload-forms';

/** How the game was made, told in episodes and their parts. */
@Component({
  selector: 'app-upload-tutorials-step',
  imports: [TutorialsEditorComponent],
  styleUrl: '../step.css',
  template: `
    <h2 i18n="@@publishing.tutorials.heading">Code & Development Tutorials (optional)</h2>
    <app-tutorials-editor [episodes]="forms.codeAndTutorialsForm" />
  `,
})
export class TutorialsStepComponent {
  /**
   * The editor works on the form array itself, and `enter` adds kept episodes to that same array,
   * so it must not be replaced by a copy.
   */
  protected readonly forms = inject(UploadForms);
}
