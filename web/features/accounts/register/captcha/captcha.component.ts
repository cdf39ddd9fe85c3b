/*
 * Shows the captcha service's widget and emits its answers to the form around it. With a site key
 * it starts as loading, fetches the service after the first render and becomes ready once the
 * widget is drawn. Without a key, or when loading or drawing fails, it becomes unavailable and
 * shows either a plain checkbox or an error, as the settings say. The checkbox emits through the
 * same output, so the form needs no case of its own for it.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { CAPTCHA_SETTINGS } from './captcha.settings';
import { RecaptchaService } from './recaptcha.service';

/** Lets the user show that no program fills in the form. */
@Component({
  selector: 'app-captcha',
  imports: [LoaderComponent],
  template: `
    <div #widget></div>
    @if (state() === 'loading') {
      <qg-loader />
    } @else if (state() === 'unavailable') {
      @if (settings.hasStandIn) {
        <label class="check">
          <input #box type="checkbox" (change)="answer.emit(box.checked ? 'stand-in' : null)" />
          <ng-container i18n="@@accounts.captcha.box">I'm not a robot</ng-container>
        </label>
      } @else {
        <p class="notice notice--danger" role="alert" i18n="@@accounts.captcha.failure">
          The captcha could not be loaded. Check your connection and your ad blocker, then load this
          page again.
        </p>
      }
    }
  `,
})
export class CaptchaComponent {
  /** The service's answer once the captcha is solved; null when that has expired. */
  readonly answer = output<string | null>();

  protected readonly settings = inject(CAPTCHA_SETTINGS);
  /**
   * Without a key nothing will be loaded, so waiting would never end. This reads `settings`, which
   * therefore has to be declared above it.
   */
  protected readonly state = signal<'loading' | 'ready' | 'unavailable'>(
    this.settings.siteKey ? 'loading' : 'unavailable',
  );
  private readonly destroyRef = inject(DestroyRef);
  private readonly recaptcha = inject(RecaptchaService);
  /**
   * The element stands outside the template's conditions, so it is there in every state, also
   * while the loader is shown.
   */
  private readonly widget = viewChild.required<ElementRef<HTMLElement>>('widget');

  constructor() {
    const { siteKey } = this.settings;
    // The service draws into a real element, which exists only after the first render.
    if (siteKey) afterNextRender(() => this.load(siteKey));
  }

  private async load(sitekey: string): Promise<void> {
    try {
      const service = await this.recaptcha.load();
      // Inside the try as well, so a widget that can't be drawn ends in the same state as a script
      // that can't be loaded.
      service.render(this.widget().nativeElement, {
        sitekey,
        // Both callbacks go through `give`; an expired captcha gives null, which takes back the
        // earlier answer.
        callback: (answer) => this.give(answer),
        'expired-callback': () => this.give(null),
      });
      // Set only now, so the loader stays until the widget has been drawn.
      this.state.set('ready');
    } catch (failure) {
      console.error(failure);
      this.state.set('unavailable');
    }
  }

  /** The service's clock goes on when the page is left. */
  private give(answer: string | null): void {
    if (!this.destroyRef.destroyed) this.answer.emit(answer);
  }
}
