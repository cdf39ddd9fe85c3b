/*
 * Lets a visitor pick one of their suitable games, answer the hosts' questions and submit both, or
 * leave for the upload page with the jam in the query. The questions derive from the customFields
 * input, and a change of the fields carries the typed answers over to the new ones. Answers are
 * also handed to lookAfter under a place of their own for the jam, and restored on init. A
 * submission reports back through `submitted` or, for some failures, `refused`.
 */
import {
  Component,
  ElementRef,
  Injector,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  runInInjectionContext,
} from '@angular/core';
import { type FormArray, FormControl, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { JamGameAlreadySubmittedError } from '@kernel/errors/domain-errors';
import { type AnswerControl, answerControl } from '@kernel/forms/answer-control';
import { lookAfter } from '@kernel/forms/typed-work';
import { type JamAnswer, movedAnswers } from '@kernel/jams/moved-answers';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { SuitableGame } from '@kernel/records/jam';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { failureReason } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { GetSuitableGamesForJamHandler } from '../jam-details.handlers';
import { SubmitGameDialogStore } from './submit-game-dialog.store';

/**
 * A field with the live form control that holds its answer.
 */
interface Question {
  readonly field: JamCustomField;
  readonly answer: AnswerControl;
}

/**
 * The same pair as plain data: it can be stored, and it keeps the field that was answered, which
 * is needed to match the answer with changed questions.
 */
interface TypedAnswer {
  readonly field: JamCustomField;
  readonly value: JamAnswer;
}

const typedIn = ({ field, answer }: Question): TypedAnswer => ({
  field,
  value: answer.getRawValue(),
});

/** The hosts may have changed the questions since they were answered. */
function ask(fields: readonly JamCustomField[], typed: readonly TypedAnswer[]): Question[] {
  // Takes old answers, the fields they belong to and the new fields, and gives answers in the
  // order of the new fields. Ticks [true, false, true] for Pen, Code and Luck become [false, true]
  // when the options are now Code and Pen.
  const answers = movedAnswers(
    typed.map(({ value }) => value),
    typed.map(({ field }) => field),
    fields,
  );
  return fields.map((field, index) => ({ field, answer: answerControl(field, answers[index]) }));
}

/** Enters a game into a jam: one that the visitor has here, or a new one by the upload wizard. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'submit-game-dialog',
  imports: [
    DialogHeaderComponent,
    DropdownComponent,
    LoadFailedComponent,
    LoaderComponent,
    ReactiveFormsModule,
  ],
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
  /** Perhaps because the jam is not as it was loaded. */
  readonly refused = output<void>();

  protected readonly store = inject(SubmitGameDialogStore);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  protected readonly gamesControl = new FormControl<SuitableGame | null>(null);
  /**
   * Compares by content, so a reloaded jam with the same questions in a new array changes nothing.
   * Without this, the controls would be rebuilt under the visitor's hands.
   */
  private readonly fields = computed(() => this.customFields(), {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  /**
   * New fields rebuild the questions from what the previous ones hold; the first time there is no
   * previous value and so no answers. It is a linkedSignal because restoring must also be able to
   * set it.
   */
  protected readonly questions = linkedSignal<readonly JamCustomField[], readonly Question[]>({
    source: this.fields,
    computation: (fields, before) => ask(fields, before?.value.map(typedIn) ?? []),
  });

  ngOnInit(): void {
    void this.store.getSuitableGames(this.jamId());
    const typed = {
      changes: () => this.typedAnswers(),
      // Stored answers pass through `ask` as well, since the questions may have changed since they
      // were stored. Without stored answers the list is empty.
      patchValue: ({ answers = [] }: { answers?: readonly TypedAnswer[] }) =>
        this.questions.set(ask(this.fields(), answers)),
    };
    const place = `jam-submission-${this.jamId()}`;
    // ngOnInit runs outside an injection context, so one is supplied for lookAfter. Calling it in
    // the constructor wouldn't do, as the place needs the jam's id.
    runInInjectionContext(this.injector, () => lookAfter(typed, { place })).restore();
  }

  /**
   * A getter rather than a computed, because the values and validity of form controls aren't
   * signals and a computed would keep an old result. Without questions, a chosen game is enough.
   */
  protected get isReady(): boolean {
    return this.gamesControl.value !== null && this.questions().every(({ answer }) => answer.valid);
  }

  /**
   * Mere casts for the template, without a check at run time: this one is for questions whose
   * control holds a text, ticksOf for those with a list of checkboxes.
   */
  protected textOf({ answer }: Question): FormControl<string> {
    return answer as FormControl<string>;
  }

  protected ticksOf({ answer }: Question): FormArray<FormControl<boolean>> {
    return answer as FormArray<FormControl<boolean>>;
  }

  /** The dialog goes with its page. Until then, whoever has typed answers is asked about them. */
  protected submitNewGame(): void {
    void this.router.navigate(['/upload'], {
      queryParams: { jam: this.jamId(), lateSubmissionCode: this.lateSubmissionCode() },
    });
  }

  protected submitExistentGame(): void {
    const game = this.gamesControl.value;
    // The prompt "Select game" has the value null and ends here.
    if (!game) return;
    // Answers and fields are sent in the same order, so that the answer at an index belongs to the
    // field at that index.
    const submission = {
      jamId: this.jamId(),
      gameId: game.id,
      isPendingGame: game.isPendingGame,
      customJamFields: this.questions().map(({ answer }) => answer.getRawValue()),
      customFields: this.fields(),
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
      // The dialog stays open with its answers. Whichever toast is shown, `refused` is emitted if
      // the error carries a failure reason, and the parent may then load the jam anew.
      onError: (error) => {
        if (error instanceof JamGameAlreadySubmittedError) {
          this.toasts.error(
            $localize`:@@jams.submit.again.title:Already Submitted`,
            $localize`:@@jams.submit.again:You already submitted a game for this jam`,
          );
        } else {
          this.toasts.failure(error);
        }
        if (failureReason(error)) this.refused.emit();
      },
    });
  }

  /** Whoever has closed the dialog doesn't miss them. */
  private typedAnswers(): object {
    // Wrapping and flattening treats texts and ticks alike: 'Snow' and [false, true] count as
    // answered, '' and [false, false] don't. An empty object reports that there is nothing to
    // lose, also when the surrounding dialog is closed.
    const answers = this.questions().map(typedIn);
    const isOpen = this.host.closest('dialog')?.open;
    return isOpen && answers.some(({ value }) => [value].flat().some(Boolean)) ? { answers } : {};
  }
}
