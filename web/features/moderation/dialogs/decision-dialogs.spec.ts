/*
 * Runs three decision dialogs through one scenario: a reason is asked for, a first request fails,
 * and a second one works. A host component puts the dialog under test into a real shell and
 * records the id it emits. The HTTP services are the real ones over Angular's testing backend, so
 * the path and body are checked as they would leave the browser. The steps depend on each other,
 * because the retry uses the reason typed before the failure.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { ReportsService } from '@kernel/ports/reports.service';
import type { CommentReport, PendingGameRow } from '@kernel/records/moderation';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogBanGameMod } from './dialog-ban-game-mod.component';
import { DialogTemporalBanMod } from './dialog-temporal-ban-mod.component';
import { DialogUnapproveMod } from './dialog-unapprove-mod.component';

@Component({
  selector: 'app-decision-host',
  imports: [DialogBanGameMod, DialogComponent, DialogTemporalBanMod, DialogUnapproveMod],
  template: `
    <qg-dialog #shell>
      @switch (what()) {
        @case ('game') {
          <unapprove-mod-dialog
            [dialog]="shell"
            [pendingGame]="game"
            (gameRejected)="settled.set($event)"
          />
        }
        @case ('report') {
          <ban-game-dialog-mod
            [dialog]="shell"
            [data]="{ reportId: 1, gameId: 5 }"
            (gameBanned)="settled.set($event)"
          />
        }
        @case ('comment') {
          <temporal-ban-mod-dialog
            [dialog]="shell"
            [commentReport]="report"
            (userBanned)="settled.set($event)"
          />
        }
      }
    </qg-dialog>
    <button id="open" (click)="shell.open()">Open</button>
  `,
})
class DecisionHostComponent {
  /**
   * Chooses the dialog to render; the empty start value matches no case, so the shell begins
   * without content.
   */
  readonly what = signal('');
  /**
   * Zero means that no dialog has emitted yet, which works because the expected ids are 4 and 1.
   */
  readonly settled = signal(0);
  /**
   * The casts allow records with just the fields this scenario needs.
   */
  readonly game = { id: 4 } as PendingGameRow;
  readonly report = {
    id: 1,
    type: 'profile',
    user: { id: 3 },
    comment: { id: 8 },
  } as CommentReport;
}

describe('decision dialogs', () => {
  // Each row holds the case, the label of the action button, the API path, the expected body and
  // the id that is emitted. That id is the game's own, 4, for a rejection, but the report's, 1,
  // for both bans: the banned game 5 and user 3 appear only in the path.
  it.each([
    ['game', 'Reject', 'pending-games/reject/4', { reason: ' ' }, 4],
    ['report', 'Ban', 'games/5/ban', { reportId: 1, reason: ' ' }, 1],
    [
      'comment',
      'Delete comment and ban user',
      'users/ban/3',
      { until: '1 week', reason: ' ', commentReportId: 1 },
      1,
    ],
  ])('about a %s ask for a reason and stay open until it has worked', async (...row) => {
    const [what, action, path, body, settled] = row;
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: PendingGamesService, useExisting: HttpPendingGamesService },
        { provide: ReportsService, useExisting: HttpReportsService },
      ],
    });
    // Collects the types of the toasts in order, so a later check also sees those of earlier
    // steps.
    const toasts: string[] = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ type }) => toasts.push(type));
    const fixture = TestBed.createComponent(DecisionHostComponent);
    const host = fixture.componentInstance;
    host.what.set(what);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Compares the whole trimmed label, so 'Ban' doesn't find 'Delete comment and ban user'. The
    // result can still be undefined, despite its type.
    const button = (name: string) =>
      [...element.querySelectorAll('button')].find((one) => one.textContent.trim() === name)!;
    // Answers the one open request for the address and returns the body it carried. expectOne
    // throws when there is none yet, and that makes vi.waitFor try again.
    const answer = (url: string, status = 200) => {
      const call = TestBed.inject(HttpTestingController).expectOne(
        `${AppConstants.SERVER}/api/${url}`,
      );
      call.flush({}, { status, statusText: `${status}` });
      return call.request.body;
    };
    element.querySelector<HTMLElement>('#open')!.click();
    // Only a dialog that offers a choice of length has this button; the optional call skips it
    // elsewhere.
    button('1 week')?.click();

    expect(button(action).disabled).toBe(true);
    const reason = element.querySelector('textarea')!;
    // A single space is enough to enable the action, and the expected bodies show that it is sent
    // untrimmed.
    reason.value = ' ';
    reason.dispatchEvent(new Event('input'));
    await fixture.whenStable();

    button(action).click();
    // The request may go out some time after the click, hence the waiting.
    await vi.waitFor(() => expect(answer(path, 401)).toEqual(body));
    await vi.waitFor(() => expect(toasts).toEqual(['error']));
    await fixture.whenStable();
    // After the failure the dialog is still open and nothing was emitted, so the moderator can try
    // again.
    expect([element.querySelector('dialog')!.open, host.settled()]).toEqual([true, 0]);

    // The same button is used again without typing, which shows that the reason was kept.
    button(action).click();
    await vi.waitFor(() => answer(path));
    await vi.waitFor(() => expect(toasts).toEqual(['error', 'success']));
    // Closing and emitting belong to success alone: the dialog is shut and the host has the
    // expected id.
    expect([element.querySelector('dialog')!.open, host.settled()]).toEqual([false, settled]);
  });
});
