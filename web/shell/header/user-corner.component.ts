/*
 * Connects the signed-in user's part of the header to its own `HeaderStore`. On start it asks for
 * push permission, connects the socket, loads notifications and profile, and listens for new
 * notifications. Loads that fail set `isBehind`, and the next word from the socket's connection
 * then repeats both. Opening the notifications clears the count at once and tells the back end
 * afterwards, while an effect keeps the count in the page's title. Logging out ends in a reload of
 * the page.
 */
import {
  Component,
  DOCUMENT,
  LOCALE_ID,
  OnInit,
  effect,
  inject,
  output,
  resource,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import {
  LucideGavel,
  LucideMail,
  LucideMailOpen,
  LucideShieldUser,
  LucideTriangle,
} from '@ui-kit/icons';
import { JwtService } from '@kernel/auth/jwt.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { environment } from '@kernel/environment/environment';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { deleteOperation } from '@kernel/ports/notifications.service';
import type { Notification } from '@kernel/records/notification';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { failureReason } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { RippleDirective } from '@ui-kit/directives/ripple.directive';
import { DialogReportBug } from '../bug-report/dialog-report-bug.component';
import { NotificationPanelComponent } from '../notifications/notification-panel.component';
import { WebpushService } from '../web-push/webpush.service';
import { GAMES_FOLDER_DIALOG } from './games-folder-dialog';
import { HeaderStore } from './header.store';
import { LoadedDialogComponent } from './loaded-dialog.component';

/** The header's part for who is signed in: profile, notifications and a menu of their own things. */
@Component({
  selector: 'qg-user-corner',
  imports: [
    DialogComponent,
    DialogReportBug,
    LoadedDialogComponent,
    LucideGavel,
    LucideMail,
    LucideMailOpen,
    LucideShieldUser,
    LucideTriangle,
    MenuComponent,
    NotificationPanelComponent,
    RippleDirective,
    RouterLink,
    SrcsetPipe,
  ],
  providers: [HeaderStore, WebpushService],
  templateUrl: './user-corner.component.html',
  styleUrl: './user-corner.component.css',
})
export class UserCornerComponent implements OnInit {
  readonly loggedOut = output();

  private readonly jwt = inject(JwtService);
  private readonly ipc = inject(IpcService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  private readonly document = inject(DOCUMENT);
  private readonly loadGamesFolderDialog = inject(GAMES_FOLDER_DIALOG, { optional: true });
  protected readonly store = inject(HeaderStore);
  protected readonly locale = inject(LOCALE_ID);
  protected readonly bucket = environment.BUCKET_ENDPOINT;

  private readonly dialogOptions = viewChild<LoadedDialogComponent>('dialogOptions');
  private readonly bugDialog = viewChild<DialogComponent>('bugDialog');
  protected readonly openGamesFolder = dialogOpener(this.dialogOptions);
  protected readonly openBugReport = dialogOpener(this.bugDialog);
  protected readonly gamesFolderDialog = resource({
    // An undefined value keeps the resource idle, so `load` runs only on the desktop and only
    // where the application provides the dialog's content.
    params: () => (this.store.isDesktop && this.loadGamesFolderDialog) || undefined,
    loader: ({ params: load }) => load(),
  });

  protected readonly reportError = {
    onError: (error: unknown) => this.toasts.failure(error),
  };
  /**
   * True while a load has failed or the connection has come back and the data has not been asked
   * for again since.
   */
  private isBehind = false;
  /** Nobody has asked for these, and the page itself tells of a lost connection. */
  private readonly reportRefusal = {
    onError: (error: unknown) => {
      this.isBehind = true;
      // The failed load is noted above in any case; only the toast depends on there being a reason
      // to show.
      if (failureReason(error)) this.toasts.failure(error);
    },
  };

  constructor() {
    effect(() => this.updateNotificationTab(this.store.unreadNotificationsNumber()));
    inject(WebsocketService)
      .connections()
      .pipe(takeUntilDestroyed())
      .subscribe((isBack) => {
        // A load that failed earlier counts too: if `isBehind` is already true, even a false
        // `isBack` leads to a new load. If both are false, `catchUp` does nothing.
        this.isBehind ||= isBack;
        this.catchUp();
      });
  }

  ngOnInit(): void {
    void this.store.requestNotificationPermission(this.locale);
    this.store.connectSocket();
    this.getNotifications();
    // Subscribed to only here, since each further call would add every notification once more.
    this.store.hearNotifications();
    this.getUserData();
  }

  getNotifications(): void {
    void this.store.getNotifications(this.reportRefusal);
  }

  getUserData(): void {
    void this.store.getUserData(this.reportRefusal);
  }

  private catchUp(): void {
    if (!this.isBehind) return;
    // Reset before the loads start, so that a failure in either of them can set it again for the
    // next try.
    this.isBehind = false;
    this.getNotifications();
    this.getUserData();
  }

  openNotifications(): void {
    if (this.store.thereIsUnreadApprovedGameNotification()) void this.createConfetti();
    // The count disappears without waiting for the request below. That request still goes out,
    // because it depends on the entries' flags and not on the count.
    this.store.clearUnread();
    void this.store.markNotificationsAsRead();
  }

  async createConfetti(): Promise<void> {
    const canvas = this.document.querySelector<HTMLCanvasElement>('#myCanvas');
    if (!canvas) return;
    // The library is fetched only when there is something to celebrate and a canvas to draw on.
    const { default: confetti } = await import('canvas-confetti');
    void confetti.create(canvas, { resize: true })({
      shapes: ['square'],
      particleCount: 100,
      spread: 90,
      origin: { x: 0.7, y: 0.4 },
    });
  }

  /** Keeps the number of unread notifications in front of the page's title. */
  updateNotificationTab(count: number): void {
    // Removes an earlier count first, so that they don't pile up: "(3) Home" becomes "Home", then
    // "(4) Home" for a count of 4, or stays "Home" for 0.
    const title = this.document.title.replace(/^\(\d+\)\s*/, '');
    this.document.title = count === 0 ? title : `(${count}) ${title}`;
  }

  deleteNotification({ type, id }: Notification): void {
    // The notification's type selects which of the store's delete methods is called.
    void this.store[deleteOperation(type)]({ id }, this.reportError);
  }

  requestPushNotificationsSubscription(): void {
    // `globalThis` reaches the browser's own `Notification`, as the imported name is only a type.
    // Where the browser has none, the value is undefined, no case matches and nothing happens.
    switch (globalThis.Notification?.permission) {
      case 'granted':
        void this.store.getNotificationSubscription(this.locale);
        break;
      case 'default':
        void this.store.requestNotificationPermission(this.locale);
        break;
      // After a denial the browser doesn't ask again, so only the user can change it in the
      // settings.
      case 'denied':
        this.toasts.error(
          $localize`:@@shell.push.denied.title:Notifications permission needed`,
          $localize`:@@shell.push.denied.text:Please, grant notifications permissions on your browser to Quorvel Games`,
        );
    }
  }

  unsubscribePushNotifications(): void {
    void this.store.unsubscribePushNotifications({
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@shell.push.unsubscribed.text:Unsubscribed, you won't receive more browser notifications`,
        ),
    });
  }

  logOut(): void {
    this.jwt.logout();
    this.store.disconnectSocket();
    this.loggedOut.emit();
    // Discards what the page holds in memory. `HeaderComponent` relies on such a new start: it
    // ends push subscriptions when it first renders with nobody signed in.
    this.document.location.reload();
    if (this.store.isDesktop) {
      void this.router.navigate(['login-desktop']);
      this.ipc.send('logout');
    }
  }
}
