/*
 * Lays out one report: picture and name of its subject, date, reporter and reason, with a notice
 * if the subject is banned. It doesn't know whether that subject is a game, a jam or a user,
 * because callers pass name, picture and link separately. Buttons, trouble and dialogs are
 * projected in below the reason. The card calls no store and emits no events, so each decision is
 * handled by the caller's content.
 */
import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { GameReport } from '@kernel/records/moderation';
import { FoldedTextComponent } from '../../lists/folded-text.component';

/** What was reported, why, when and by whom. What can be done about it stands inside. */
@Component({
  selector: 'app-report-card',
  imports: [DatePipe, FoldedTextComponent, RouterLink],
  host: { class: 'card' },
  styles: `
    :host {
      position: relative;
      display: flex;
      gap: var(--space-4);
    }

    :host > a {
      flex: none;
      align-self: start;
      width: 5.5rem;
    }

    img {
      /* A missing picture leaves its place to a name, of whatever length. */
      display: block;
      overflow: hidden;
      width: 100%;
      aspect-ratio: 1;
      border-radius: var(--radius-md);
      background: var(--color-raised);
      object-fit: cover;
      /* Covers bear their title above. */
      object-position: top;
    }

    .about {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    h2 {
      margin: 0;
      font-size: var(--text-lg);
    }

    .source {
      margin: 0 0 var(--space-3);
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    .reason {
      margin-bottom: var(--space-4);
    }
  `,
  template: `
    <a [routerLink]="link()"><img loading="lazy" [src]="picture()" [alt]="name()" /></a>
    <div class="about">
      <h2>{{ name() }}</h2>
      <p class="source">
        Reported: {{ report().date | date: 'mediumDate' }} by
        <a [routerLink]="['/profile', report().reporter.id]">{{ report().reporter.name }}</a>
      </p>
      @if (bannedSince(); as since) {
        <p class="notice">Banned since: {{ since | date: 'mediumDate' }}</p>
      }
      <app-folded-text class="reason">{{ report().reason }}</app-folded-text>
      <ng-content />
    </div>
  `,
})
export class ReportCardComponent {
  /**
   * Only these three fields are asked for, so reports of other kinds fit too, as long as they
   * carry a date, a reason and a reporter.
   */
  readonly report = input.required<Pick<GameReport, 'date' | 'reason' | 'reporter'>>();
  /**
   * Serves both as the heading and as the alternative text that stands in for a picture that fails
   * to load.
   */
  readonly name = input.required<string>();
  /**
   * Used as the source unchanged, so the caller passes the complete address.
   */
  readonly picture = input.required<string>();
  /** The page of what was reported. */
  readonly link = input.required<readonly (string | number)[]>();
  /** Nothing while it isn't. */
  readonly bannedSince = input<string | null>();
}
