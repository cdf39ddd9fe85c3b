/*
 * Takes the archives that the developer picks and writes them into the `gameFileForm` of the
 * shared `UploadForms`, one control for each platform. The upload's progress is read from
 * `UploadStore`. Sending and resuming are only announced through outputs, so nothing here talks to
 * the store on its own account. Since the form lives outside, a chosen file is still there when
 * the step is shown again.
 */
import { DecimalPipe } from '@angular/common';
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { LucideDynamicIcon, LucideInfo, LucideRocket, LucideX } from '@ui-kit/icons';
import { LucideJoystick } from '@ui-kit/icons/tool-icons';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { OpenTasksComponent } from '@ui-kit/wizard/open-tasks.component';
import { NO_JAM, UploadForms } from '../upload-forms';
import { UploadStore } from '../upload.store';
import { BUILDS, TILES } from '../../shared/builds';
import { errorOf } from '../../shared/field-errors';

const MEBIBYTE = 1024 * 1024;

/** The game itself, for each platform; then its way to the platform. */
@Component({
  selector: 'app-upload-files-step',
  imports: [
    DecimalPipe,
    ExplainedFieldComponent,
    InfoComponent,
    LoaderComponent,
    LucideDynamicIcon,
    LucideInfo,
    LucideJoystick,
    LucideRocket,
    LucideX,
    OpenTasksComponent,
    ReactiveFormsModule,
    RouterLink,
  ],
  templateUrl: './files-step.component.html',
  styleUrls: ['../step.css', './files-step.component.css'],
})
export class FilesStepComponent {
  /** What is to be done before the game can be sent. */
  readonly tasks = input.required<readonly string[]>();
  readonly sendGame = output<void>();
  /** Another try to send what has not arrived. */
  readonly resumeUpload = output<void>();

  protected readonly store = inject(UploadStore);
  protected readonly forms = inject(UploadForms);
  protected readonly form = this.forms.gameFileForm;
  protected readonly errorOf = errorOf;
  protected readonly removeLabel = $localize`:@@publishing.files.remove:Remove file`;
  protected readonly tiles = TILES;
  protected readonly builds = BUILDS;
  /**
   * The store tells a platform's key, and the form's controls carry that key plus `File`: `linux`
   * finds the build whose `file` is `linuxFile`. Without a match the name is undefined.
   */
  protected readonly sending = computed(
    () => BUILDS.find(({ file }) => file === `${this.store.sending()}File`)?.name,
  );
  /**
   * Read once, when the step is created; it doesn't follow a later change of the jam.
   */
  protected readonly isForJam = this.forms.basicInformationForm.controls.jams.value !== NO_JAM;

  private readonly flight = viewChild<ElementRef<HTMLElement>>('flight');

  constructor() {
    // The page gets shorter, and would show its footer instead.
    afterRenderEffect(() => this.flight()?.nativeElement.scrollIntoView({ block: 'center' }));
  }

  /**
   * Rounds down: 1,572,864 bytes are 1.5 MiB and give 1, and anything under 1 MiB gives 0.
   */
  protected readonly sizeInMebibytes = ({ size }: File) => Math.trunc(size / MEBIBYTE);

  protected handleGameFile({ file }: (typeof BUILDS)[number], files: FileList | null): void {
    // Only the first file counts. An empty list gives null, and the earlier choice stays.
    const chosen = files?.item(0);
    if (chosen) this.form.controls[file].setValue(chosen);
  }

  protected removeFile({ file, version, executable }: (typeof BUILDS)[number]): void {
    this.form.controls[file].reset();
    // The version and the executable name go with the file, because `pendingGameUpload` sends
    // every control of this form, also those of a platform without a file.
    this.form.controls[version.control].reset();
    if (executable) this.form.controls[executable.control].reset();
  }
}
