/*
 * Checks where the application goes at its start and whether it shows its frame, in a browser and
 * in the launcher. `start` builds the component with mocked services and a template that prints
 * only the state of the frame. `look` then gives the router's address and that text, which the
 * tests compare for different addresses and sign-in states.
 */
import { Location } from '@angular/common';
import { SpyLocation } from '@angular/common/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { JwtService } from '@kernel/auth/jwt.service';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { AppComponent } from './app.component';

@Component({ template: '' })
class PageComponent {}

describe('AppComponent', () => {
  const send = vi.fn();
  const info = vi.fn();

  async function start(isDesktop: boolean, loggedIn: boolean, address = '') {
    // The mocks are shared by all tests here, so calls from an earlier one would be counted too.
    send.mockClear();
    info.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', component: PageComponent }]),
        { provide: DesktopEnvironmentService, useValue: { isDesktop } },
        { provide: JwtService, useValue: { loggedIn } },
        { provide: IpcService, useValue: { send } },
        { provide: ToastService, useValue: { info } },
        { provide: Location, useClass: SpyLocation },
      ],
    }).overrideComponent(AppComponent, {
      set: { imports: [], template: '{{ hasFrame() ? "framed" : "frameless" }}' },
    });
    // Set before the component exists, since its `ngOnInit` reads this address.
    (TestBed.inject(Location) as SpyLocation).setInitialPath(address);
    const fixture = TestBed.createComponent(AppComponent);
    // As at a start: the application decides first, then the router follows the address.
    fixture.detectChanges();
    TestBed.inject(Router).initialNavigation();
    await fixture.whenStable();
    const look = () => [TestBed.inject(Router).url, fixture.nativeElement.textContent];
    return { fixture, look };
  }

  it('leaves a browser where its address leads', async () => {
    const { look } = await start(false, true);
    expect(look()).toEqual(['/', 'framed']);
    expect(send).not.toHaveBeenCalled();
  });

  // Without an address the sign-in state alone picks the page; the last column lists the calls of
  // `send`, each as its arguments.
  it.each([
    [false, '/login-desktop', 'frameless', []],
    [true, '/games-desktop', 'framed', [['loged']]],
  ])('starts the launcher, signed in: %s', async (loggedIn, url, frame, messages) => {
    const { look } = await start(true, loggedIn);
    expect(look()).toEqual([url, frame]);
    expect(send.mock.calls).toEqual(messages);
    // The toast comes from a 500 ms timer, so the signed-in row has to wait; zero calls are met at
    // once.
    await vi.waitFor(() => expect(info).toHaveBeenCalledTimes(loggedIn ? 1 : 0));
  });

  it.each([
    [true, '/games/7', '/games/7'],
    [true, '/login-desktop', '/games-desktop'],
    [false, '/register-desktop', '/register-desktop'],
    [false, '/games/7', '/login-desktop'],
  ])('loads a page of the launcher anew, signed in: %s, from %s', async (loggedIn, from, to) => {
    const { look } = await start(true, loggedIn, from);
    expect(look()[0]).toBe(to);
  });

  // A sign-in page counts only when the whole address matches, so a query brings the frame back;
  // the game page is found anywhere in the address.
  it.each([
    ['/register-desktop', 'frameless'],
    ['/login-desktop?token=1', 'framed'],
    ['/html-game-desktop/7', 'frameless'],
    ['/games', 'framed'],
  ])('shows %s %s', async (url, frame) => {
    const { fixture, look } = await start(true, true);
    await TestBed.inject(Router).navigateByUrl(url);
    await fixture.whenStable();
    expect(look()).toEqual([url, frame]);
  });
});
