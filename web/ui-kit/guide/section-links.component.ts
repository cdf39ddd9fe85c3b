/*
 * Draws a link for each section, all to one route and differing only in their fragment. The router
 * compares each link with the current address, puts the active class on the match and sets
 * aria-current on it, which the styles here use for the marked look.
 */
import { Component, input } from '@angular/core';
import { RouterLink, RouterLinkActive, type IsActiveMatchOptions } from '@angular/router';

/**
 * The fragment is also the key by which the list is tracked, so it must be unique within one list.
 */
export interface GuideSection {
  /** The id of its heading. */
  readonly fragment: string;
  readonly label: string;
}

/** Links to the sections of a page; the one that the address names is marked. */
@Component({
  selector: 'qg-section-links',
  imports: [RouterLink, RouterLinkActive],
  template: `
    @for (section of sections(); track section.fragment) {
      <a
        ariaCurrentWhenActive="location"
        [class]="linkClass()"
        [fragment]="section.fragment"
        [routerLink]="route()"
        [routerLinkActive]="linkClass() + '-active'"
        [routerLinkActiveOptions]="linkActiveOptions"
        >{{ section.label }}</a
      >
    }
  `,
  styles: `
    a {
      display: block;
      padding: var(--space-2) var(--space-3);
      border-left: 2px solid var(--color-line);
      color: var(--color-text-soft);
      font-size: var(--text-sm);
      line-height: 1.35;
      text-decoration: none;
      transition:
        border-color var(--speed-fast),
        color var(--speed-fast);
    }

    a:hover {
      border-color: var(--color-brand);
      color: var(--color-text);
    }

    a:focus-visible {
      outline: var(--focus-ring);
      outline-offset: -3px;
    }

    a[aria-current] {
      border-color: var(--color-brand-bright);
      background: var(--color-raised);
      color: var(--color-text);
    }
  `,
})
export class SectionLinksComponent {
  readonly route = input.required<string>();
  readonly sections = input.required<readonly GuideSection[]>();
  /** The marked link has this class with "-active" behind it as well. */
  readonly linkClass = input.required<string>();

  /**
   * The fragment has to be compared because the links share a path: without it, all of them would
   * be marked at once. Exact query parameters mean that an address with an extra parameter marks
   * none.
   */
  protected readonly linkActiveOptions: IsActiveMatchOptions = {
    paths: 'exact',
    queryParams: 'exact',
    matrixParams: 'exact',
    fragment: 'exact',
  };
}
