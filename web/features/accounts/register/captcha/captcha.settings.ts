import { InjectionToken } from '@angular/core';
import { environment } from '@kernel/environment/environment';

export interface CaptchaSettings {
  /** By which the captcha service knows this site; empty in builds that do without the service. */
  readonly siteKey: string;
  /** Whether a plain box stands in where the service can't be used. */
  readonly hasStandIn: boolean;
}

export const CAPTCHA_SETTINGS = new InjectionToken<CaptchaSettings>('captcha settings', {
  factory: () => ({
    siteKey: environment.captchaV2PublicKey,
    hasStandIn: !environment.production,
  }),
});
