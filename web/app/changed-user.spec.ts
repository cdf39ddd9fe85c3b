/*
 * Brings a page back from the browser's back-forward cache with the same or another user signed
 * in, and counts the reloads asked of a stubbed loader.
 */
import { TestBed } from '@angular/core/testing';
import { JwtService } from '@kernel/auth/jwt.service';
import { PageLoader } from '@kernel/routing/page-loader';
import { ChangedUser } from './changed-user';

describe('ChangedUser', () => {
  it.each([
    ['after a login', undefined, 1, 1],
    ['after a logout', 1, undefined, 1],
    ['after somebody else has signed in', 1, 2, 1],
    ['with the same user', 1, 1, 0],
  ])('loads a page anew that comes back %s', (_case, before, now, times) => {
    const jwt = { tokenData: { data: { id: before } } };
    const reload = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: JwtService, useValue: jwt },
        { provide: PageLoader, useValue: { reload } },
      ],
    });
    TestBed.inject(ChangedUser);
    // Runs the callback of afterNextRender, which remembers the user and starts listening.
    TestBed.tick();

    jwt.tokenData.data.id = now;
    dispatchEvent(new PageTransitionEvent('pageshow'));
    // An event without persisted stands for an ordinary load, which needs no reload.
    expect(reload).not.toHaveBeenCalled();
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    expect(reload).toHaveBeenCalledTimes(times);
  });
});
