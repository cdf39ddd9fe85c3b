/*
 * Adds the reCAPTCHA script to the page and hands out the object that it leaves on `window`.
 * Callers share one promise, so the script is added once however many ask for it.
 */
import { DOCUMENT, Service, inject } from '@angular/core';

export interface Recaptcha {
  ready(then: () => void): void;
  render(
    place: HTMLElement,
    options: {
      readonly sitekey: string;
      readonly callback: (answer: string) => void;
      readonly 'expired-callback': () => void;
    },
  ): void;
}

/** The outside service that tells people from programs. */
@Service()
export class RecaptchaService {
  private readonly document = inject(DOCUMENT);
  private script?: Promise<Recaptcha>;

  /** Loads the service's script, once unless that fails. */
  load(): Promise<Recaptcha> {
    // Forgetting the promise on failure lets the next call try again with a new script element.
    // The error is thrown on so that the present callers learn of it too.
    this.script ??= this.addScript().catch((failure) => {
      this.script = undefined;
      throw failure;
    });
    return this.script;
  }

  private addScript(): Promise<Recaptcha> {
    return new Promise((done, fail) => {
      const script = this.document.createElement('script');
      // With explicit rendering the script draws nothing by itself; the caller has to call
      // `render`.
      script.src = 'https://www.google.com/recaptcha/api.js?render=explicit';
      script.onerror = () => fail(new Error('The captcha script did not load.'));
      script.onload = () => {
        const { grecaptcha } = window as unknown as { grecaptcha: Recaptcha };
        // A loaded script may still be setting itself up, so the promise waits for `ready` before
        // it resolves.
        grecaptcha.ready(() => done(grecaptcha));
      };
      this.document.head.append(script);
    });
  }
}
