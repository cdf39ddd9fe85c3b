/*
 * Runs both confirmation dialogs inside a real modal dialog and logs what comes out of them.
 * Outputs, toasts and the native close event land in the host's one `events` list, so the expected
 * arrays also fix their order. The deletion itself is a mock whose promise stays open until a test
 * resolves or rejects it, which leaves time to look at the dialog while it waits.
 */
import { Component, type Type, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DeleteJamUseCase } from '@backend/jams/jams.use-cases';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { userEvent } from 'vitest/browser';
import { DeleteConfirmDialog } from './delete-confirm-dialog.component';
import { DeleteConfirmJamDialog } from './delete-confirm-jam-dialog.component';

@Component({
  selector: 'qg-post-host',
  imports: [DeleteConfirmDialog, DialogComponent],
  template: `<qg-dialog #shell>
    <qg-delete-confirm-dialog [dialog]="shell" (confirmed)="events.push('confirmed')" />
  </qg-dialog>`,
})
class PostHostComponent {
  readonly events: string[] = [];
}

@Component({
  selector: 'qg-jam-host',
  imports: [DeleteConfirmJamDialog, DialogComponent],
  template: `<qg-dialog #shell>
    <qg-delete-confirm-jam-dialog
      [dialog]="shell"
      [jamId]="7"
      [userHasPassword]="userHasPassword()"
      (deleted)="events.push('deleted')"
    />
  </qg-dialog>`,
})
class JamHostComponent {
  readonly events: string[] = [];
  readonly userHasPassword = signal(false);
}

describe('the confirmation dialogs', () => {
  // Made anew by `start`, and settled by the test itself.
  let answer: PromiseWithResolvers<void>;
  // Reads `answer` when called, not when defined, so it returns the promise of the current test.
  const execute = vi.fn(() => answer.promise);

  async function start<T extends { events: string[] }>(host: Type<T>, prepare?: (host: T) => void) {
    answer = Promise.withResolvers();
    // The mock is shared by the tests; calls left from an earlier one would break the "exactly
    // once" checks.
    execute.mockClear();
    TestBed.configureTestingModule({
      providers: [{ provide: DeleteJamUseCase, useValue: { execute } }],
    });
    const fixture = TestBed.createComponent(host);
    const { events } = fixture.componentInstance;
    TestBed.inject(ToastService).toastEvents$.subscribe(({ type, title }) =>
      events.push(`${type} ${title}`),
    );
    // Runs before the first `whenStable`, so that the dialog is rendered with the prepared inputs.
    prepare?.(fixture.componentInstance);
    await fixture.whenStable();
    const shell = (fixture.nativeElement as HTMLElement).querySelector('dialog')!;
    // Browsers fire `close` in a later task, which is why the tests poll for the list.
    shell.addEventListener('close', () => events.push('closed'));
    shell.showModal();
    // An `aria-label` wins over the text, so a button that shows no text can be found too.
    const button = (text: string) =>
      [...shell.querySelectorAll('button')].find(
        ({ textContent, ariaLabel }) => (ariaLabel ?? textContent.trim()) === text,
      )!;
    return {
      fixture,
      events,
      shell,
      button,
      press: (text: string) => userEvent.click(button(text)),
    };
  }

  it.each([
    ['Yes', ['confirmed', 'closed']],
    ['No', ['closed']],
    ['Close', ['closed']],
  ])('a post: "%s" gives %j', async (text, expected) => {
    const { events, press } = await start(PostHostComponent);
    await press(text);
    await expect.poll(() => events).toEqual(expected);
  });

  it('a jam of a user without a password is deleted at once', async () => {
    const { fixture, events, button, press } = await start(JamHostComponent);
    await press('Yes, delete jam');
    expect(execute).toHaveBeenCalledExactlyOnceWith({ id: 7, password: '' });
    // The promise is still open here, so the button must refuse a second press.
    await expect.poll(() => button('Yes, delete jam').disabled).toBe(true);

    answer.resolve();
    await fixture.whenStable();
    await expect.poll(() => events).toEqual(['success Success', 'deleted', 'closed']);
  });

  it('a jam is deleted only with the right password', async () => {
    const { fixture, events, shell, button, press } = await start(JamHostComponent, (host) =>
      host.userHasPassword.set(true),
    );
    const field = shell.querySelector('input')!;
    const error = () => shell.querySelector('.field-error')!.textContent;
    // An untouched field blocks the button but shows no error yet.
    expect([button('Yes, delete jam').disabled, error()]).toEqual([true, '']);
    await userEvent.fill(field, '1234567');
    await expect.poll(error).toBe('Your password should be 8 characters min');
    await userEvent.fill(field, '');
    await expect.poll(error).toBe('You must enter a value');

    await userEvent.fill(field, '12345678');
    await press('Yes, delete jam');
    expect(execute).toHaveBeenCalledExactlyOnceWith({ id: 7, password: '12345678' });
    answer.reject(new IncorrectPasswordError());
    await expect.poll(() => events).toEqual(['error Incorrect Password']);
    await fixture.whenStable();
    // After a wrong password the dialog stays open with the typed text, and the button works again
    // for another try.
    expect([shell.open, button('Yes, delete jam').disabled, field.value]).toEqual([
      true,
      false,
      '12345678',
    ]);
  });
});
