/*
 * Checks ToastService.failure through what its event stream emits, with a new list and
 * subscription for each test. The table of cases holds failures whose own words reach the user;
 * the last test sends failures that must end together in one general message.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { EmailAlreadyExistsError, UnknownError } from '@kernel/errors/domain-errors';
import { type ToastEvent, ToastService } from './toast.service';

const refused = (status: number, error: unknown = null) =>
  new HttpErrorResponse({
    status,
    error,
    url: 'https://quorvel.example/api/users?password=secret',
  });

const causedBy = <Failure extends Error>(failure: Failure, cause: unknown) =>
  Object.assign(failure, { cause });

describe('ToastService', () => {
  let shown: ToastEvent[];
  let toasts: ToastService;

  beforeEach(() => {
    shown = [];
    toasts = TestBed.inject(ToastService);
    // The stream is a Subject and replays nothing, so the subscription has to come before the
    // first failure.
    toasts.toastEvents$.subscribe((event) => shown.push(event));
  });

  it.each([
    ['a domain error', new EmailAlreadyExistsError(), 'Domain Exception: Email already exists'],
    ['a refusal', refused(403, { message: 'Only hosts can do that' }), 'Only hosts can do that'],
    [
      'a refusal that the page has no name for',
      causedBy(new UnknownError(), refused(409, { message: 'Taken' })),
      'Taken',
    ],
    ['words of the server', causedBy(new Error('Wrong key'), refused(400)), 'Wrong key'],
  ])('tells the reason of %s', (_case, failure, message) => {
    toasts.failure(failure);
    expect(shown).toEqual([{ type: 'error', title: 'Error', message, position: 'right' }]);
  });

  it('says once, and plainly, that the platform cannot be reached', () => {
    // This one passes the time check because the service starts at minus 5000 ms; the five after
    // it come within 5000 ms and are dropped.
    toasts.failure(refused(0));
    toasts.failure(refused(502, '<html>Bad gateway</html>'));
    toasts.failure(refused(200, new SyntaxError("Unexpected token '<'")));
    toasts.failure(refused(500, { message: 'Something went wrong on the server' }));
    toasts.failure(causedBy(new UnknownError(), refused(0)));
    toasts.failure(new TypeError("Cannot read properties of undefined (reading 'id')"));

    expect(shown).toHaveLength(1);
    expect(shown[0]).toMatchObject({ title: 'Something went wrong' });
    // HttpErrorResponse builds a message with the address and status in it, which this would
    // catch.
    expect(shown[0]!.message).not.toMatch(/http|undefined|\d/i);
  });
});
