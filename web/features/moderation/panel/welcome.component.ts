/*
 * Greets whoever opens the moderation panel with a fixed text and the number of users online,
 * which it reads from the panel's store.
 */
import { Component, inject } from '@angular/core';
import { LucideShieldCheck } from '@ui-kit/icons';
import { ModerationPanelStore } from './moderation-panel.store';

@Component({
  selector: 'app-moderation-welcome',
  imports: [LucideShieldCheck],
  styles: `
    h2 {
      margin: 0;
      color: var(--color-text);
      font-size: var(--text-2xl);
    }

    p {
      max-width: var(--reading-width);
      margin: 0;
    }

    strong {
      color: var(--color-text);
    }
  `,
  template: `
    <section class="card empty-state">
      <svg lucideShieldCheck [size]="72"></svg>
      <h2>MODERATION PANEL</h2>
      <p>
        Welcome to the moderation panel, here you will be able to view user and game reports and
        approve or discard new pending games people send to the web.
      </p>
      <p>
        Users online: <strong>{{ store.usersOnline() }}</strong>
      </p>
    </section>
  `,
})
export class WelcomeComponent {
  /**
   * The template calls usersOnline whenever the view is checked, so the number is the one the
   * store holds then and no copy is kept here.
   */
  protected readonly store = inject(ModerationPanelStore);
}
