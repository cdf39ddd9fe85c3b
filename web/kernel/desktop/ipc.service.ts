import { DOCUMENT, Injectable, inject } from '@angular/core';
import { NEVER, Observable, Subject, concat, take } from 'rxjs';
import { LauncherBridge } from './bridge';
import { DesktopEnvironmentService } from './desktop-environment.service';
import { LauncherMessages, PageMessages } from './messages';

/** The page's side of the launcher's message channel. In an ordinary browser it does nothing. */
@Injectable({ providedIn: 'root' })
export class IpcService {
  private readonly environment = inject(DesktopEnvironmentService);
  private readonly window = inject(DOCUMENT).defaultView as (Window & LauncherBridge) | null;
  /**
   * One listener for each channel, shared by all its subscribers: the bridge can only remove all
   * listeners of a channel at once, which would cut off those of other pages.
   */
  private readonly channels = new Map<string, Subject<unknown>>();

  private get bridge(): LauncherBridge | null {
    return this.environment.isDesktop ? this.window : null;
  }

  /** Every later message of that name. Never completes; nothing at all outside the launcher. */
  on<Name extends keyof LauncherMessages>(
    channel: Name,
  ): Observable<LauncherMessages[Name]> | undefined {
    const bridge = this.bridge;
    if (!bridge) return undefined;

    let messages = this.channels.get(channel);
    if (!messages) {
      const heard = new Subject<unknown>();
      bridge.ipcBridge.on(channel, (_event, payload) => heard.next(payload));
      this.channels.set(channel, heard);
      messages = heard;
    }
    return messages.asObservable() as Observable<LauncherMessages[Name]>;
  }

  /** Only the next message of that name. Does not complete either. */
  once<Name extends keyof LauncherMessages>(
    channel: Name,
  ): Observable<LauncherMessages[Name]> | undefined {
    const messages = this.on(channel);
    return messages && concat(messages.pipe(take(1)), NEVER);
  }

  send<Name extends keyof PageMessages>(channel: Name, ...payload: PageMessages[Name]): void {
    this.bridge?.ipcBridge.send(channel, ...payload);
  }

  /** The value of a key of the launcher's settings file; nothing when the key is absent. */
  get(key: string): unknown {
    return this.bridge?.settingsBridge.get(key);
  }

  openExternalLink(url: string): void {
    this.bridge?.linkBridge.open(url);
  }

  /** Lets the user pick another games folder; the answer arrives as `directoryChanged`. */
  openDialogDirectory(): void {
    this.send('openChangeGamesDirectory');
  }
}
