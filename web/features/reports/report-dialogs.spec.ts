/*
 * Runs each report dialog inside a real dialog shell, from the click on a reason to the HTTP
 * request and the toast. A host component switches between the dialogs through one signal, and the
 * HTTP testing backend answers in place of the server. Each case sends the same reason twice,
 * first refused and then accepted, to show that the dialog survives a failure and closes after a
 * success.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { ReportsService } from '@kernel/ports/reports.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogReportComment, DialogReportGame, DialogReportJam, DialogReportUser } from './index';

@Component({
  selector: 'app-reports-host',
  imports: [
    DialogComponent,
    DialogReportComment,
    DialogReportGame,
    DialogReportJam,
    DialogReportUser,
  ],
  template: `
    <qg-dialog #shell>
      @if (what() === 'user') {
        <report-user-dialog [dialog]="shell" [userId]="7" />
      } @else if (what() === 'game') {
        <report-game-dialog [dialog]="shell" [gameId]="7" />
      } @else if (what() === 'jam') {
        <report-jam-dialog [dialog]="shell" [jamId]="7" />
      } @else {
        <qg-report-comment-dialog
          [dialog]="shell"
          [on]="what() === 'game comment' ? 'game' : 'profile'"
          [userId]="7"
          [commentId]="3"
          comment="<p>Buy!</p>"
        />
      }
    </qg-dialog>
    <button id="open" (click)="shell.open()">Open</button>
  `,
})
class ReportsHostComponent {
  /**
   * Decides which dialog the template renders. Values other than 'user', 'game' and 'jam' reach
   * the comment dialog, where 'game comment' sets on to 'game' and the rest leave it at 'profile'.
   */
  readonly what = signal('user');
}

describe('report dialogs', () => {
  // Must agree with the ids and the HTML in the host's template, since the request body is
  // compared with it.
  const comment = { userId: 7, commentId: 3, comment: '<p>Buy!</p>' };

  // The columns are the value for what, the end of the API path, the reason to click, the rest of
  // the expected body and the words that name the target in the duplicate toast.
  it.each([
    ['user', 'users-reports', 'This user is a bot', { userId: 7 }, 'this user'],
    ['game', 'games-reports', 'This content is not working', { gameId: 7 }, 'this game'],
    ['jam', 'jams-reports', 'This jam has NSFW content', { jamId: 7 }, 'this jam'],
    [
      'profile comment',
      'comments-reports/profile',
      'This comment contains spam',
      comment,
      'this comment',
    ],
    [
      'game comment',
      'comments-reports/game',
      'This comment contains spam',
      comment,
      'this comment',
    ],
  ])('report a %s and stay open until that worked', async (what, path, reason, about, name) => {
    // useExisting makes the port resolve to the HTTP implementation, so the requests and the
    // mapping of a 400 are covered as well.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: ReportsService, useExisting: HttpReportsService },
      ],
    });
    const toasts: string[] = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ message }) => toasts.push(message));
    const fixture = TestBed.createComponent(ReportsHostComponent);
    fixture.componentInstance.what.set(what);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const dialog = element.querySelector('dialog')!;
    // Collected once and reused in both rounds, which works because the loop tracks by reason and
    // keeps its button elements.
    const reasons = [...element.querySelectorAll<HTMLButtonElement>('.reasons button')];
    element.querySelector<HTMLElement>('#open')!.click();

    // The order matters: the 400 must leave the dialog open, or there would be nothing to click
    // for the 200.
    for (const status of [400, 200]) {
      reasons.find(({ textContent }) => textContent.trim() === reason)!.click();
      await fixture.whenStable();
      // While the request is pending the whole list is locked, so a second click can't send
      // another report.
      expect(reasons.every(({ disabled }) => disabled)).toBe(true);
      const call = TestBed.inject(HttpTestingController).expectOne(
        `${AppConstants.SERVER}/api/${path}`,
      );
      expect(call.request.body).toEqual({ ...about, reason });
      call.flush({}, { status, statusText: `${status}` });
      // The reply settles through promises, so the test polls until the buttons are unlocked
      // before it looks at the dialog.
      await vi.waitFor(() => expect(reasons.some(({ disabled }) => disabled)).toBe(false));
      // Expects open to be true after the 400 and false after the 200.
      expect(dialog.open).toBe(status === 400);
    }
    // One toast for each round, in order: the duplicate message first, then the thanks.
    expect(toasts).toEqual([`You already reported ${name}!`, 'Thanks for your report!']);
  });
});
