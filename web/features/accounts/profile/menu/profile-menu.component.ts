/*
 * Builds the menu beside a profile from the user and from whether the reader owns the page. The
 * owner's highlight style is put on an entry while it is the current page or the pointer is over
 * it, and taken off again otherwise.
 */
import { Component, computed, input, signal } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import {
  LucideDynamicIcon,
  LucideGamepad2,
  LucideSettings,
  LucideTrophy,
  LucideUser,
} from '@ui-kit/icons';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { ProfileUser } from '@kernel/records/profile';

/** Pages about things that only their owner may change. */
const OWNER_ENTRIES = [
  {
    path: '/uploaded-games',
    icon: LucideGamepad2,
    label: $localize`:@@accounts.profile-page.manageGames:Manage games`,
  },
  {
    path: '/my-jams',
    icon: LucideTrophy,
    label: $localize`:@@accounts.profile-page.manageJams:Manage jams`,
  },
  {
    path: '/user-settings',
    icon: LucideSettings,
    label: $localize`:@@accounts.profile-page.settings:Settings`,
  },
];

/**
 * Current means an exact match of the address, so an entry is not marked on pages below its own.
 * Entries are told apart by `path`, which must therefore be unique.
 */
@Component({
  selector: 'app-profile-menu',
  imports: [LucideDynamicIcon, RouterLink, RouterLinkActive],
  styles: `
    .menu-entry.active {
      background: color-mix(in srgb, currentcolor 9%, transparent);
    }
  `,
  template: `
    @for (entry of entries(); track entry.path) {
      <a
        class="menu-entry"
        [routerLink]="entry.path"
        routerLinkActive="active"
        [routerLinkActiveOptions]="{ exact: true }"
        ariaCurrentWhenActive="page"
        #link="routerLinkActive"
        [style]="link.isActive || hovered() === entry.path ? highlight() : null"
        (mouseenter)="hovered.set(entry.path)"
        (mouseleave)="hovered.set(undefined)"
      >
        <svg [lucideIcon]="entry.icon" [size]="20"></svg>
        {{ entry.label }}
      </a>
    }
  `,
})
export class ProfileMenuComponent {
  readonly user = input.required<ProfileUser>();
  /**
   * Decides whether the owner's entries follow; for others the menu holds the profile link alone.
   */
  readonly isOwner = input.required<boolean>();
  /** The owner's style for the present entry and the one under the pointer. */
  readonly highlight = input.required<CssDeclarations>();

  /**
   * The path of the entry under the pointer, or undefined when there is none. One value is enough,
   * as a pointer is over one entry at a time.
   */
  protected readonly hovered = signal<string | undefined>(undefined);
  /**
   * An empty `urlIdentifier` counts as missing too, so user 7 without one gets '/profile/7', and
   * with 'ana' '/profile/ana'.
   */
  protected readonly entries = computed(() => [
    {
      path: `/profile/${this.user().urlIdentifier || this.user().id}`,
      icon: LucideUser,
      label: $localize`:@@accounts.profile-page.profile:Profile`,
    },
    ...(this.isOwner() ? OWNER_ENTRIES : []),
  ]);
}
