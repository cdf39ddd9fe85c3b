import { Service, inject } from '@angular/core';
import { SwPush } from '@angular/service-worker';
import { firstValueFrom } from 'rxjs';
import { LOCAL_STORAGE } from '@kernel/browser/local-storage';
import { environment } from '@kernel/environment/environment';
import { heldSubscriptions } from './held-subscriptions';

const STORAGE_KEY = 'push_subscription';

/** The browser's push subscription for this site, and the copy of it in local storage. */
@Service({ autoProvided: false })
export class WebpushService {
  private readonly push = inject(SwPush);
  private readonly storage = inject(LOCAL_STORAGE);

  get storedPushSubscription(): PushSubscriptionJSON | undefined {
    const stored = this.storage?.getItem(STORAGE_KEY);
    return stored ? JSON.parse(stored) : undefined;
  }

  /** A new subscription, for which the browser may ask the user; rejects when it is refused. */
  async requestPermission(): Promise<PushSubscriptionJSON | undefined> {
    if (!this.storage || !this.push.isEnabled) return undefined;
    // A sign-out ends the subscription and leaves its copy, which wants a new one at the next sign-in.
    const isMissing = this.storedPushSubscription
      ? (await heldSubscriptions()).length === 0
      : Notification.permission !== 'granted';
    return isMissing ? this.store(await this.subscribe()) : undefined;
  }

  /** For who has given permission: the subscription that the browser holds already, or a new one. */
  async getCurrentSubscription(): Promise<PushSubscriptionJSON | undefined> {
    if (!this.storage || !this.push.isEnabled) return undefined;
    return this.store((await firstValueFrom(this.push.subscription)) ?? (await this.subscribe()));
  }

  removeSubscription(): void {
    this.storage?.removeItem(STORAGE_KEY);
  }

  private subscribe(): Promise<PushSubscription> {
    const serverPublicKey = environment.pushSubscriptionPublicKey;
    return this.push.requestSubscription({ serverPublicKey });
  }

  private store(subscription: PushSubscription): PushSubscriptionJSON {
    const json = subscription.toJSON();
    if (json.endpoint) this.storage?.setItem(STORAGE_KEY, JSON.stringify(json));
    return json;
  }
}
