/*
 * Shows a fixed greeting in the admin panel; it has no inputs, no state and nothing to load.
 */
import { Component } from '@angular/core';

@Component({
  selector: 'app-admin-welcome',
  styles: `
    p {
      max-width: var(--reading-width);
      color: var(--color-text-soft);
      font-size: var(--text-lg);
    }
  `,
  template: `
    <hr />
    <p>
      Hi boss, welcome to your admin panel, here you can do anything. What kind of evil actions
      would you like to do today?
    </p>
  `,
})
export class WelcomeComponent {}
