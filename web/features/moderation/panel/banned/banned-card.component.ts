/*
 * Draws a banned game or jam as one card that is a link as a whole. It keeps no state and knows no
 * store: the parent passes in the ban, the name, the picture and the target. Both kinds fit
 * because they differ only in what the parent makes of their fields.
 */
import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideExternalLink } from '@ui-kit/icons';
import type { BannedGame } from '@kernel/records/moderation';

/** Leads to something banned, whose makers ask for a new review. */
@Component({
  selector: 'app-banned-card',
  imports: [DatePipe, LucideExternalLink, RouterLink],
  styles: `
    a {
      position: relative;
      display: block;
      height: 100%;
      color: var(--color-text);
      text-decoration: none;
      overflow-wrap: anywhere;
      transition: border-color var(--speed-fast);
    }

    a:hover {
      border-color: var(--color-brand-bright);
    }

    svg {
      position: absolute;
      top: var(--space-3);
      right: var(--space-3);
      padding: var(--space-1);
      border-radius: var(--radius-sm);
      background: var(--color-surface);
    }

    img {
      display: block;
      width: 100%;
      aspect-ratio: 4 / 3;
      border-radius: var(--radius-md);
      background: var(--color-raised);
      object-fit: cover;
      /* Covers bear their title above. */
      object-position: top;
    }

    h2 {
      margin: var(--space-3) 0 var(--space-1);
      font-size: var(--text-lg);
    }

    p {
      margin: 0;
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    /* The page behind the link has the whole of it. */
    .reason {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 6;
      white-space: pre-line;
    }
  `,
  template: `
    <a class="card" [routerLink]="link()">
      <img alt="" loading="lazy" [src]="picture()" />
      <svg lucideExternalLink [size]="28"></svg>
      <h2>{{ name() }}</h2>
      <p>Banned since: {{ ban().bannedSince | date: 'mediumDate' }}</p>
      <p class="reason">Reason: {{ ban().reason }}</p>
    </a>
  `,
})
export class BannedCardComponent {
  /**
   * Narrowed to two fields, so that a jam's record fits as well as a game's.
   */
  readonly ban = input.required<Pick<BannedGame, 'bannedSince' | 'reason'>>();
  readonly name = input.required<string>();
  /**
   * The complete address of the picture, since the card adds no bucket or folder of its own.
   */
  readonly picture = input.required<string>();
  /**
   * Commands for the router: ['/games', 5] leads to /games/5. The leading slash makes them
   * absolute, so they don't depend on the tab in which the card stands.
   */
  readonly link = input.required<readonly (string | number)[]>();
}
