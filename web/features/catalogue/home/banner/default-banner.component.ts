/*
 * Prepares the picture and the social links of the banner for developers. The picture follows the
 * locale, the links follow the community settings of the environment.
 */
import { Component, LOCALE_ID, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';

const { twitter, youtube, instagram } = environment.community;

/** Invites developers to upload their games. */
@Component({
  selector: 'app-default-banner',
  imports: [OutsideLinkDirective, RouterLink],
  templateUrl: './default-banner.component.html',
  styleUrl: './default-banner.component.css',
})
export class DefaultBannerComponent {
  /**
   * Locales such as `es` and `es-MX` get `home-es.svg`, all others `home-en.svg`.
   */
  protected readonly picture = `${AppConstants.BUCKET}/media/home-${
    inject(LOCALE_ID).startsWith('es') ? 'es' : 'en'
  }.svg`;

  /**
   * An account without an address drops out, as `flatMap` flattens the empty array to nothing; the
   * check also narrows the type of `address`.
   */
  protected readonly socialLinks = [
    { name: 'Twitter', icon: 'x', address: twitter },
    { name: 'youtube', icon: 'youtube', address: youtube },
    { name: 'instagram', icon: 'instagram', address: instagram },
  ].flatMap(({ address, ...link }) => (address ? { ...link, address } : []));
}
