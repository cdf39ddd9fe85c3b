/*
 * Runs the submission dialog inside a real dialog shell against a fake jams server. One test walks
 * through a whole visit: the games fail to load and are retried, a game and three kinds of answers
 * are given, the server refuses, the hosts' questions change, and the same answers are sent again.
 * The steps build on each other, so their order matters.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { JamCustomField } from '@kernel/records/jam-custom-field';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { answer, provideJamsServer } from '@backend/testing/jams-server';
import { DialogSubmitGame } from './dialog-submit-game.component';

/**
 * Shared by the host component, which calls it, and the test, which counts the calls.
 */
const refused = vi.fn();

@Component({
  selector: 'app-submit-host',
  imports: [DialogComponent, DialogSubmitGame],
  template: `
    <qg-dialog #shell>
      <submit-game-dialog
        [dialog]="shell"
        [jamId]="7"
        [customFields]="fields()"
        lateSubmissionCode="late"
        (refused)="refused()"
      />
    </qg-dialog>
    <button id="open" (click)="shell.open()">Open</button>
  `,
})
class SubmitHostComponent {
  readonly refused = refused;
  /**
   * One question of each kind: text, single choice and several ticks. It is a signal so that the
   * test can change the questions midway.
   */
  readonly fields = signal<JamCustomField[]>([
    { name: 'Idea', type: 'input', options: [] },
    { name: 'Team', type: 'radio', options: ['Alone', 'Together'] },
    { name: 'Tools', type: 'check', options: ['Pen', 'Code', 'Luck'] },
  ]);
}

it('sends the chosen game with all answers, and stays open until that worked', async () => {
  TestBed.configureTestingModule({ providers: [provideJamsServer(), provideRouter([])] });
  const toasts: string[] = [];
  TestBed.inject(ToastService).toastEvents$.subscribe(({ title }) => toasts.push(title));
  const fixture = TestBed.createComponent(SubmitHostComponent);
  const element = fixture.nativeElement as HTMLElement;
  // Clicks the match at the given index and waits for rendering. A missing element throws, which
  // lets vi.waitFor use it to try again until the element is there.
  const click = async (selector: string, index = 0) => {
    element.querySelectorAll<HTMLElement>(selector)[index]!.click();
    await fixture.whenStable();
  };
  // The first load fails on purpose, so that the retry button has to bring the games.
  await answer('jams/7/suitable-games', {}, 500);
  await vi.waitFor(() => click('qg-load-failed button'));
  await answer('jams/7/suitable-games', { games: [{ id: 3, title: 'Ice', isPendingGame: true }] });
  await vi.waitFor(() => expect(send().textContent).toContain('Submit'));
  // Looks the button up afresh at each call, as rendering may replace it. Being a function
  // declaration, it can be used above this line.
  function send() {
    return fixture.nativeElement.querySelector('.button--primary') as HTMLButtonElement;
  }
  await click('#open');
  expect(send().disabled).toBe(true);

  await click('qg-dropdown button, qg-dropdown [role=combobox]');
  // Index 0 is the prompt "Select game"; the game Ice comes after it.
  await click('qg-dropdown [role=option]', 1);
  const field = element.querySelector<HTMLInputElement>('.field .input')!;
  field.value = 'Snow';
  // Setting the value from code fires no event, and Angular's forms listen for this one.
  field.dispatchEvent(new Event('input'));
  await click('[type=radio]', 1);
  // Ticks Pen and Luck, which gives [true, false, true].
  await click('[type=checkbox]', 0);
  await click('[type=checkbox]', 2);
  expect(send().disabled).toBe(false);

  // The hosts have changed the questions: answers go with theirs.
  const [idea, team, tools] = fixture.componentInstance.fields();
  // Tools moves to the front, loses Luck and swaps its other options. The ticks should become
  // [false, true], with Luck's dropped.
  const fields = [{ ...tools!, options: ['Code', 'Pen'] }, idea!, team!];
  send().click();
  expect(await answer('jams/7/submit-game', { message: 'Changed' }, 403)).toMatchObject({
    customFields: [idea, team, tools],
  });
  await vi.waitFor(() => expect(refused).toHaveBeenCalledOnce());
  fixture.componentInstance.fields.set(fields);
  await fixture.whenStable();
  // Drops the toast of the refusal, so that the counts below start at 0.
  toasts.length = 0;

  // The 400 stands for a game that was already submitted and must leave the dialog open; the 200
  // closes it. Both send the same body, which shows that a failure loses no answers. Toasts add up
  // over the rounds: 1, then 2.
  for (const status of [400, 200]) {
    send().click();
    expect(await answer('jams/7/submit-game', {}, status)).toEqual({
      gameId: 3,
      isPendingGame: true,
      customJamFields: [[false, true], 'Snow', 'Together'],
      customFields: fields,
      lateSubmissionCode: 'late',
    });
    await vi.waitFor(() => expect(toasts.length).toBe(status === 400 ? 1 : 2));
    await vi.waitFor(() => expect(send()).not.toBeNull());
    expect(element.querySelector('dialog')!.open).toBe(status === 400);
  }
  expect(toasts).toEqual(['Already Submitted', 'Game submitted']);
});
