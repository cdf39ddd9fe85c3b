/*
 * Draws the frame around the routed page and, in the launcher, picks the page to begin with.
 * `ngOnInit` compares the sign-in state with the address and may lead elsewhere; on the web it
 * leaves the address alone. Each finished navigation then updates `url`, from which `hasFrame` and
 * `isDownloadsHub` follow. The listeners on the page element are added after the first rendering.
 */
import { Location } from '@angular/common';
import {
  Component,
  ElementRef,
  OnInit,
  afterNextRender,
  computed,
  inject,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, map } from 'rxjs';
import { JwtService } from '@kernel/auth/jwt.service';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { PageLoader } from '@kernel/routing/page-loader';
import { ToastService } from '@kernel/toasts/toast.service';
import { FooterComponent } from '@features/info/footer/footer.component';
import { DesktopDownloadsBarComponent } from '@features/launcher/downloads/desktop-downloads-bar.component';
import { DrawerComponent } from '@shell/drawer/drawer.component';
import { HeaderComponent } from '@shell/header/header.component';
import { MainMenuComponent } from '@shell/main-menu/main-menu.component';
import { SmallScreenMenuComponent } from '@shell/main-menu/small-screen-menu.component';
import { ToasterComponent } from '@shell/toaster/toaster.component';
import { WrongFieldsDirective } from '@ui-kit/field/wrong-fields.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { CookieBannerComponent } from './cookie-banner/cookie-banner.component';
import { MissingScripts } from './missing-scripts';
import { PageScrolling } from './page-scrolling';
import { ChangedUser } from './changed-user';

const SIGN_IN_PAGES = ['/login-desktop', '/register-desktop'];

/** These pages of the launcher fill their window alone. */
function isFrameless(url: string): boolean {
  // A sign-in page must match in full: '/login-desktop?token=1' gets the frame. The other part is
  // looked for anywhere, so '/html-game-desktop/7' goes without.
  return SIGN_IN_PAGES.includes(url) || url.includes('/html-game-desktop');
}

/** After a search, a phone's keyboard would stay over what was found. */
function makeRoomForResults({ key, target }: KeyboardEvent): void {
  const field = target as HTMLInputElement;
  // The listener hears keys from the whole page, and the cast checks nothing; an element whose
  // `type` isn't 'search' ends here.
  if (key !== 'Enter' || field.type !== 'search') return;
  // Where the main pointer is a mouse, the field keeps its focus.
  if (matchMedia('(pointer: coarse)').matches) field.blur();
}

/** The frame around every page, on the web site and in the launcher. */
@Component({
  selector: 'app-root',
  hostDirectives: [WrongFieldsDirective],
  imports: [
    CookieBannerComponent,
    DesktopDownloadsBarComponent,
    DrawerComponent,
    FooterComponent,
    HeaderComponent,
    LoadFailedComponent,
    MainMenuComponent,
    RouterOutlet,
    SmallScreenMenuComponent,
    ToasterComponent,
  ],
  templateUrl: './app.component.html',
  styles: `
    /* Phones light up whatever a tap may mean: a control, but not the whole page. */
    :host {
      -webkit-tap-highlight-color: transparent;
    }

    :host > * {
      -webkit-tap-highlight-color: initial;
    }

    main {
      min-height: 100dvh;
    }

    /* On paper a page is as long as its text, without what leads elsewhere. */
    @media print {
      app-header,
      app-menu,
      app-footer {
        display: none;
      }

      main {
        min-height: 0;
      }
    }

    /* Seen only by whoever comes to it by keyboard. */
    .skip {
      position: fixed;
      top: var(--space-2);
      left: var(--space-2);
      z-index: var(--layer-toast);
    }

    .skip:not(:focus) {
      translate: 0 -200%;
    }

    .hidden {
      display: none;
    }

    /* The launcher keeps header and menu fixed at the top of the window. */
    .fixed-bars-spacer {
      height: 7.5em;
    }
  `,
})
export class AppComponent implements OnInit {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly jwt = inject(JwtService);
  private readonly ipc = inject(IpcService);
  private readonly toasts = inject(ToastService);
  protected readonly pages = inject(PageLoader);
  protected readonly missing = inject(MissingScripts);
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;

  /** Nothing until the first page is there. */
  protected readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => this.router.url),
    ),
  );

  /** The launcher first decides which page it opens; a frame before that would only flash up. */
  protected readonly hasFrame = computed(() => {
    // Until the first navigation ends this is undefined, and `isDesktop` decides alone: a browser
    // has the frame from its first rendering.
    const url = this.url();
    return url === undefined ? !this.isDesktop : !isFrameless(url);
  });

  /**
   * The comparison makes this false, not undefined, while there is no address yet.
   */
  protected readonly isDownloadsHub = computed(
    () => this.url()?.startsWith('/downloads-hub-desktop') === true,
  );

  /** Toasts keep clear of the notice about cookies. */
  protected readonly noticeHeight = signal(0);

  /**
   * Nothing here calls the two injected first; injecting them makes sure that they exist from the
   * start.
   */
  constructor() {
    inject(PageScrolling);
    inject(ChangedUser);

    // iPhones make no click of a tap unless something inside the body waits for one: open menus
    // would not hear that somebody taps beside them.
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Runs in a browser only, so drawing the page on the server adds no DOM listeners.
    afterNextRender(() => {
      page.addEventListener('click', () => undefined);
      page.addEventListener('keyup', makeRoomForResults);
    });
  }

  ngOnInit(): void {
    if (!this.isDesktop) return;

    const { loggedIn } = this.jwt;
    // Sent before the address is checked, so a page that stays reports the sign-in too.
    if (loggedIn) this.ipc.send('loged');
    // A page that is loaded anew stays.
    const address = this.location.path();
    // Stays when the address fits the sign-in state. Signed in at '/games/7', false differs from
    // true: it stays. Signed in at '/login-desktop', true equals true: on to the games. Signed out
    // at '/games/7', false equals false: on to signing in. Signed out at '/register-desktop', true
    // differs from false: it stays. An empty address goes on in either state.
    if (address !== '' && SIGN_IN_PAGES.includes(address) !== loggedIn) return;
    if (loggedIn) this.openDownloadsToast();
    void this.router.navigate([loggedIn ? 'games-desktop' : 'login-desktop']);
  }

  /**
   * The caller goes on at once: `ngOnInit` starts its navigation before the hint shows.
   */
  openDownloadsToast(): void {
    setTimeout(
      () =>
        this.toasts.info(
          $localize`:@@shell.downloadsHint.title:Downloads`,
          $localize`:@@shell.downloadsHint.text:Hover your mouse and click down here to see downloads`,
          'center',
        ),
      500,
    );
  }
}
