import { Location } from '@angular/common';
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Route, Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { HttpAccountService } from '@backend/account/http-account.service';
import { HttpEmailService } from '@backend/account/http-email.service';
import { HttpPasswordRecoveryService } from '@backend/account/http-password-recovery.service';
import { HttpProfileCommentsService } from '@backend/comments/http-profile-comments.service';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AuthEffects } from '@kernel/auth/auth.effects';
import { authReducers } from '@kernel/auth/auth.reducer';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { LauncherMessages } from '@kernel/desktop/messages';
import { environment } from '@kernel/environment/environment';
import { AccountService } from '@kernel/ports/account.service';
import { EmailService } from '@kernel/ports/email.service';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import { ReportsService } from '@kernel/ports/reports.service';
import { PageLoader } from '@kernel/routing/page-loader';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { NEVER, Subject, filter, map, take } from 'rxjs';

@Component({ selector: 'app-elsewhere', template: '' })
class ElsewhereComponent {}

interface Message {
  readonly name: string;
  readonly payload: unknown;
}

/** A page that a test opens and uses, answering for the back end and for the launcher. */
export class AccountPage {
  /** Title and text of each toast. */
  readonly toasts: string[] = [];
  /** Messages to the launcher. */
  readonly sent: unknown[][] = [];
  /** Links that the launcher handed to the system's browser. */
  readonly followed: string[] = [];
  /** Whole pages that the browser was told to load. */
  readonly loaded: (string | null)[] = [];
  private readonly heard = new Subject<Message>();
  private harness!: RouterTestingHarness;

  async open(route: Route, address: string, { isDesktop = false } = {}): Promise<void> {
    const ipc = {
      send: (...message: unknown[]) => this.sent.push(message),
      once: (channel: string) =>
        this.heard.pipe(
          filter(({ name }) => name === channel),
          take(1),
          map(({ payload }) => payload),
        ),
      openExternalLink: (address: string) => this.followed.push(address),
    };
    const socket = {
      connect: () => undefined,
      isUserOnline: () => NEVER,
      requestIsUserOnline: () => undefined,
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([route, { path: '**', component: ElsewhereComponent }]),
        provideStore(authReducers),
        provideEffects(AuthEffects),
        { provide: AccountService, useExisting: HttpAccountService },
        { provide: EmailService, useExisting: HttpEmailService },
        { provide: PasswordRecoveryService, useExisting: HttpPasswordRecoveryService },
        { provide: DesktopEnvironmentService, useValue: { isDesktop } },
        { provide: IpcService, useValue: ipc },
        {
          provide: PageLoader,
          useValue: {
            loadLogin: () => this.loaded.push('/login'),
            loadRequested: (path: string | null) => this.loaded.push(path),
          },
        },
        { provide: ProfileCommentsService, useExisting: HttpProfileCommentsService },
        { provide: ReportsService, useExisting: HttpReportsService },
        { provide: WebsocketService, useValue: socket },
      ],
    });
    TestBed.inject(ToastService).toastEvents$.subscribe(({ title, message }) =>
      this.toasts.push(`${title}: ${message}`),
    );
    this.harness = await RouterTestingHarness.create(address);
  }

  get address(): string {
    return TestBed.inject(Router).url;
  }

  /** What stands in the browser's address line. */
  get shownAddress(): string {
    return TestBed.inject(Location).path();
  }

  get text(): string {
    return this.element.textContent.replace(/\s+/g, ' ');
  }

  find<E extends HTMLElement = HTMLElement>(selector: string): E | null {
    return this.element.querySelector<E>(selector);
  }

  async type(text: string, field: string): Promise<void> {
    const input = this.find<HTMLInputElement>(field)!;
    input.value = text;
    input.dispatchEvent(new Event('input'));
    await this.settle();
  }

  /** Pastes a code into its boxes, which are loaded on demand. */
  async enterCode(code: string): Promise<void> {
    while (!this.find('#code')) await this.settle();
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', code);
    this.find('#code')!.dispatchEvent(new ClipboardEvent('paste', { clipboardData }));
    await this.settle();
  }

  /** Presses the first control with this text. */
  async press(text: string): Promise<void> {
    const controls = [...this.element.querySelectorAll<HTMLElement>('button, a, label')];
    controls.find((control) => control.textContent.trim() === text)!.click();
    await this.settle();
  }

  /** Answers the waiting request to `path`, and tells what it carried. */
  async answer(path: string, reply: object, status = 200): Promise<unknown> {
    const network = TestBed.inject(HttpTestingController);
    const call = network.expectOne(`${environment.SERVER}/api/${path}`);
    call.flush(reply, { status, statusText: String(status) });
    await this.settle();
    return JSON.parse(String(call.request.serializeBody()));
  }

  async hear<Name extends keyof LauncherMessages>(
    name: Name,
    payload: LauncherMessages[Name],
  ): Promise<void> {
    this.heard.next({ name, payload });
    await this.settle();
  }

  private get element(): HTMLElement {
    return this.harness.routeNativeElement!;
  }

  /** Lets every promise end that is not waiting for the test, and the page show the outcome. */
  private async settle(): Promise<void> {
    await new Promise((done) => setTimeout(done));
    await this.harness.fixture.whenStable();
  }
}
