import {
  Component,
  Injector,
  type OnInit,
  inject,
  input,
  output,
  runInInjectionContext,
  signal,
} from '@angular/core';
import {
  type AbstractControl,
  FormArray,
  FormControl,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { Router } from '@angular/router';
import { JamGameAlreadySubmittedError } from '@kernel/errors/domain-errors';
import { lookAfter } from '@kernel/forms/typed-work';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { SuitableGame } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { GetSuitableGamesForJamHandler } from '../jam-details.handlers';
import { SubmitGameDialogStore } from './submit-game-dialog.store';

interface Question {
  readonly field: JamCustomField;
  /** A text, or a flag for each option. */
  readonly answer: FormControl<string> | FormArray<FormControl<boolean>>;
}

interface TypedAnswers {
  readonly answers?: readonly {
    readonly field: JamCustomField;
    readonly value: string | boolean[];
  }[];
}

const question = (field: JamCustomField): Question => ({
  field,
  answer:
    field.type === 'check'
      ? new FormArray(field.options.map(() => new FormControl(false, { nonNullable: true })))
      : new FormControl('', { nonNullable: true, validators: [Validators.required] }),
});

/** Enters a game into a jam: one that the visitor has here, or a new one by the upload wizard. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'submit-game-dialog',
  imports: [DialogHeaderComponent, DropdownComponent, LoaderComponent, ReactiveFormsModule],
  providers: [SubmitGameDialogStore, provideQueryBus([GetSuitableGamesForJamHandler])],
  templateUrl: './dialog-submit-game.component.html',
  styleUrl: './dialog-submit-game.component.css',
})
export class DialogSubmitGame implements OnInit {
  readonly dialog = input.required<DialogComponent>();
  readonly jamId = input.required<number>();
  readonly customFields = input<readonly JamCustomField[]>([]);
  readonly lateSubmissionCode = input<string>();
  readonly submitted = output<void>();

  protected readonly store = inject(SubmitGameDialogStore);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  protected readonly gamesControl = new FormControl<SuitableGame | null>(null);
  protected readonly questions = signal<readonly Question[]>([]);

  ngOnInit(): void {
    this.questions.set(this.customFields().map(question));
    void this.store.getSuitableGames(this.jamId());
    const typed = {
      changes: () => this.typedAnswers(),
      patchValue: (kept: TypedAnswers) => this.bringBack(kept),
    };
    const place = `jam-submission-${this.jamId()}`;
    runInInjectionContext(this.injector, () => lookAfter(typed, { place })).restore();
  }

  protected get isReady(): boolean {
    return this.gamesControl.value !== null && this.questions().every(({ answer }) => answer.valid);
  }

  protected textOf({ answer }: Question): FormControl<string> {
    return answer as FormControl<string>;
  }

  protected ticksOf({ answer }: Question): FormArray<FormControl<boolean>> {
    return answer as FormArray<FormControl<boolean>>;
  }

  protected submitNewGame(): void {
    this.dialog().close();
    void this.router.navigate(['/upload'], {
      queryParams: { jam: this.jamId(), lateSubmissionCode: this.lateSubmissionCode() },
    });
  }

  protected submitExistentGame(): void {
    const game = this.gamesControl.value;
    if (!game) return;
    const submission = {
      jamId: this.jamId(),
      gameId: game.id,
      isPendingGame: game.isPendingGame,
      customJamFields: this.questions().map(({ answer }) => answer.getRawValue()),
      lateSubmissionCode: this.lateSubmissionCode(),
    };
    void this.store.submitExistentGame(submission, {
      onSuccess: () => {
        this.toasts.success(
          $localize`:@@jams.submit.done.title:Game submitted`,
          $localize`:@@jams.submit.done:Thanks for your submission!`,
        );
        this.dialog().close();
        this.submitted.emit();
      },
      onError: (error) => {
        if (error instanceof JamGameAlreadySubmittedError) {
          this.toasts.error(
            $localize`:@@jams.submit.again.title:Already Submitted`,
            $localize`:@@jams.submit.again:You already submitted a game for this jam`,
          );
        } else this.toasts.failure(error);
      },
    });
  }

  private typedAnswers(): TypedAnswers {
    const answers = this.questions()
      .map(({ field, answer }) => ({ field, value: answer.getRawValue() }))
      .filter(({ value }) => (typeof value === 'string' ? value : value.includes(true)));
    return answers.length > 0 ? { answers } : {};
  }

  /** The hosts may have changed the questions since. */
  private bringBack({ answers = [] }: TypedAnswers): void {
    for (const { field, answer } of this.questions()) {
      const control: AbstractControl = answer;
      const same = answers.find((kept) => JSON.stringify(kept.field) === JSON.stringify(field));
      if (same) control.setValue(same.value);
    }
  }
}
