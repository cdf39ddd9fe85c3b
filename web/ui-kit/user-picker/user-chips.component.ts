/*
 * Renders a list of users as chips with picture, name and a remove button. A click only emits the
 * user's id; the chip stays until the parent passes a list without that user. The same component
 * serves lists from searches and from records, since the name is read from whichever field the
 * user has.
 */
import { Component, input, output } from '@angular/core';
import { LucideX } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { UserRef, UserSearchResult } from '@kernel/records/user';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';

/** What a search finds has a nick, what a record holds has a name. */
export type ChosenUser = UserRef | Pick<UserSearchResult, 'id' | 'nick' | 'avatar'>;

/** Users that have been chosen for something, each with a way to take them out again. */
@Component({
  selector: 'qg-user-chips',
  imports: [LucideX, SrcsetPipe, TooltipDirective],
  styles: `
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }

    .chip {
      border: 1px solid transparent;
    }

    .unsaved {
      border-color: var(--color-success);
      color: var(--color-text);
    }

    img {
      border-radius: var(--radius-round);
      object-fit: cover;
    }

    button {
      display: grid;
      place-items: center;
      width: 1.75rem;
      height: 1.75rem;
      padding: 0;
      border: 0;
      border-radius: var(--radius-round);
      background: transparent;
      color: inherit;
      cursor: pointer;
    }

    button:hover:not(:disabled) {
      background: var(--color-line);
      color: var(--color-danger);
    }
  `,
  template: `
    <ul class="plain-list">
      @for (user of users(); track user.id) {
        @let name = nameOf(user);
        <li class="chip" [class.unsaved]="areUnsaved()">
          <img width="28" height="28" alt="" [src]="pictures + (user.avatar | srcset: 'small')" />
          {{ name }}
          <button
            type="button"
            [attr.aria-label]="removeLabel() + ' ' + name"
            [tooltip]="removeLabel()"
            [disabled]="disabled()"
            (click)="removed.emit(user.id)"
          >
            <svg lucideX [size]="14"></svg>
          </button>
        </li>
      }
    </ul>
  `,
})
export class UserChipsComponent {
  /**
   * The ids have to be unique within the list, because the template tracks the chips by them.
   */
  readonly users = input.required<readonly ChosenUser[]>();
  /**
   * Used twice: alone as the tooltip, and before the user's name as the button's accessible name.
   * "Remove host" and Ada give "Remove host Ada", which tells the otherwise equal buttons apart.
   */
  readonly removeLabel = input.required<string>();
  /** Marks those whose choice still waits for a save. */
  readonly areUnsaved = input(false);
  /**
   * Turns off the buttons of the whole list, not just the one that was clicked.
   */
  readonly disabled = input(false);
  readonly removed = output<number>();

  /**
   * The template adds the avatar's path, as the srcset pipe returns it for the small size, to this
   * prefix.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  /**
   * The check for the key narrows the union type, so a user with a nick is shown by it and any
   * other by name.
   */
  protected readonly nameOf = (user: ChosenUser) => ('nick' in user ? user.nick : user.name);
}
