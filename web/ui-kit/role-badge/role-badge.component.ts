/*
 * Shows an icon for three of the roles, each named for screen readers and in a title. Any other
 * role matches no case and renders no element; the comment nodes that Angular leaves don't count
 * for :empty, so the host is then hidden.
 */
import { Component, input } from '@angular/core';
import { LucideCrown, LucideRocket, LucideShield } from '@ui-kit/icons';
import type { Role } from '@kernel/environment/app-constants';

/** Marks the staff and the founders of the platform; everybody else has no badge. */
@Component({
  selector: 'qg-role-badge',
  imports: [LucideCrown, LucideRocket, LucideShield],
  styles: `
    :host {
      display: inline-flex;
      vertical-align: middle;
      color: var(--color-play);
    }

    /* Where it stands in a row, it would leave a gap. */
    :host(:empty) {
      display: none;
    }
  `,
  template: `
    @switch (role()) {
      @case ('ADMIN') {
        <span role="img" aria-label="Admin" title="Admin"><svg lucideCrown [size]="20"></svg></span>
      }
      @case ('MODERATOR') {
        <span role="img" aria-label="Moderator" title="Moderator"
          ><svg lucideShield [size]="20"></svg
        ></span>
      }
      @case ('FOUNDER') {
        <span role="img" aria-label="Founder" title="Founder"
          ><svg lucideRocket [size]="20"></svg
        ></span>
      }
    }
  `,
})
export class RoleBadgeComponent {
  /**
   * Compared as an exact string: a new role has no badge until the template gets a case for it.
   */
  readonly role = input.required<Role>();
}
