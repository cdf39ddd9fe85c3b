/*
 * Turns the addresses that a user has typed into labelled links and drops those that make no
 * usable address. In a browser the links work as ordinary anchors; in the desktop app a click is
 * handed over to `IpcService` instead.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LucideAtSign, LucideCirclePlay, LucideDynamicIcon, LucideGlobe } from '@ui-kit/icons';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';
import { flagOf } from '@kernel/environment/countries';
import { toSite } from '@kernel/forms/to-site';
import type { ProfileUser } from '@kernel/records/profile';

/** Where else a user can be found, and the country. */
@Component({
  selector: 'app-profile-links',
  imports: [LucideDynamicIcon],
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: flex-end;
      gap: var(--space-2);
      min-height: 2.25rem;
    }

    .country {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
      padding-inline: var(--space-3);
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    img {
      border-radius: 2px;
    }
  `,
  template: `
    @for (link of links(); track link.name) {
      <a
        class="button button--quiet button--small"
        [href]="link.address"
        (click)="openLink($event, link.address)"
      >
        <svg [lucideIcon]="link.icon" [size]="18"></svg> {{ link.name }}
      </a>
    }
    @if (user().country; as country) {
      <span class="country">
        <img [src]="flagOf(country.code)" [alt]="country.name + ' flag'" width="24" height="18" />
        {{ country.name }}
      </span>
    }
  `,
})
export class ProfileLinksComponent {
  readonly user = input.required<ProfileUser>();

  private readonly ipc = inject(IpcService);
  private readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  /**
   * A template reaches only members of its class, so the imported function is passed on here.
   */
  protected readonly flagOf = flagOf;

  protected readonly links = computed(() => {
    const { web, youtube, twitter } = this.user();
    return [
      { name: 'Web', icon: LucideGlobe, address: web },
      { name: 'YouTube', icon: LucideCirclePlay, address: youtube },
      { name: 'Twitter', icon: LucideAtSign, address: twitter },
    ].flatMap(({ address: typed, ...link }) => {
      // What was typed goes through `toSite` before it can become an `href`. An empty array makes
      // `flatMap` leave the entry out, so a user without any address gets no links.
      const address = toSite(typed);
      return address ? { ...link, address } : [];
    });
  });

  protected openLink(event: Event, address: string): void {
    if (!this.isDesktop) return;
    // Has to stop the anchor, or the app's own window would follow the link as well.
    event.preventDefault();
    this.ipc.openExternalLink(address);
  }
}
