import { Component, LOCALE_ID, computed, inject, input, linkedSignal, output } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { LucideCircleX, LucideFrown, LucideTrash2 } from '@ui-kit/icons';
import type { NotificationType } from '@kernel/notifications/notification-types';
import { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
import type { Notification } from '@kernel/records/notification';
import { UnfinishedWork } from '@kernel/routing/unfinished-work';
import { IsVisibleDirective } from '@ui-kit/directives/is-visible.directive';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { cardOf } from './notification-card';

const AT_ONCE = 10;

/** Kinds whose text asks for a click: their card is a link as a whole. */
const LINKS: readonly NotificationType[] = [
  'jamFinished',
  'jamWinner',
  'jamUserAccepted',
  'jamGameUploaded',
  'gameUploaded',
];

/** The user's notifications, one card each. */
@Component({
  selector: 'qg-notification-panel',
  imports: [
    IsVisibleDirective,
    LoaderComponent,
    LucideCircleX,
    LucideFrown,
    LucideTrash2,
    RouterLink,
    TimeAgoPipe,
    TooltipDirective,
  ],
  templateUrl: './notification-panel.component.html',
  styleUrl: './notification-panel.component.css',
})
export class NotificationPanelComponent {
  /** Cards are made for those who look at them. */
  readonly isOpen = input(true);
  readonly notifications = input.required<readonly Notification[]>();
  /** There are more than those, which come once the user has scrolled to the end. */
  readonly hasOlder = input(false);
  /** Id of the signed-in user, once it is known. */
  readonly userId = input<number>();
  /** The browser receives push notifications. */
  readonly isSubscribed = input.required<boolean>();

  readonly subscribed = output<void>();
  readonly unsubscribed = output<void>();
  readonly deleted = output<Notification>();
  readonly allDeleted = output<void>();
  readonly olderWanted = output<void>();
  /** The user leaves for the page that a card is about. */
  readonly followed = output<void>();

  private readonly router = inject(Router);
  private readonly unfinished = inject(UnfinishedWork);
  protected readonly locale = inject(LOCALE_ID);
  /** How many have been scrolled to. */
  private readonly reached = linkedSignal({ source: this.isOpen, computation: () => AT_ONCE });
  private readonly shown = computed(() =>
    this.isOpen() ? this.notifications().slice(0, this.reached()) : [],
  );
  protected readonly hasMore = computed(
    () => this.hasOlder() || this.notifications().length > this.reached(),
  );
  protected readonly cards = computed(() =>
    this.shown().flatMap((notification) => {
      const card = cardOf(notification, this.userId(), this.locale);
      return card ? [{ ...card, notification, isLink: LINKS.includes(notification.type) }] : [];
    }),
  );

  protected showMore(): void {
    if (this.notifications().length <= this.reached()) this.olderWanted.emit();
    this.reached.update((reached) => reached + AT_ONCE);
  }

  protected followTitle(event: MouseEvent, link: string): void {
    // The card around the link may lead there, too.
    event.stopPropagation();
    // With such a key, the browser opens the link elsewhere, and the other news stays at hand.
    if (!event.ctrlKey && !event.metaKey && !event.shiftKey) this.leaveFor(link);
  }

  protected follow({ isLink, link }: { isLink: boolean; link: string }): void {
    if (!isLink) return;
    void this.router.navigateByUrl(link);
    this.leaveFor(link);
  }

  protected delete(event: Event, notification: Notification): void {
    event.stopPropagation();
    this.deleted.emit(notification);
  }

  private leaveFor(link: string): void {
    // A link to the page that is open leads nowhere, but there is news on it.
    if (this.router.url === link && this.unfinished.mayLeave()) {
      void this.router.navigateByUrl(link, { onSameUrlNavigation: 'reload' });
    }
    this.followed.emit();
  }
}
