import {
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { CAPTCHA_SETTINGS } from './captcha.settings';
import { RecaptchaService } from './recaptcha.service';

/** Lets the user show that no program fills in the form. */
@Component({
  selector: 'app-captcha',
  template: `
    <div #widget></div>
    @if (isUnavailable()) {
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
export class CaptchaComponent implements OnInit {
  /** The service's answer once the captcha is solved; null when that has expired. */
  readonly answer = output<string | null>();

  protected readonly settings = inject(CAPTCHA_SETTINGS);
  protected readonly isUnavailable = signal(!this.settings.siteKey);
  private readonly destroyRef = inject(DestroyRef);
  private readonly recaptcha = inject(RecaptchaService);
  private readonly widget = viewChild.required<ElementRef<HTMLElement>>('widget');

  async ngOnInit(): Promise<void> {
    if (this.isUnavailable()) return;
    try {
      const service = await this.recaptcha.load();
      service.render(this.widget().nativeElement, {
        sitekey: this.settings.siteKey,
        callback: (answer) => this.give(answer),
        'expired-callback': () => this.give(null),
      });
    } catch (failure) {
      console.error(failure);
      this.isUnavailable.set(true);
    }
  }

  /** The service's clock goes on when the page is left. */
  private give(answer: string | null): void {
    if (!this.destroyRef.destroyed) this.answer.emit(answer);
  }
}
