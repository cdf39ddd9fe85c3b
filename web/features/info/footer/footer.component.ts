/*
 * Gives the footer template what it shows: the version, the address of the logo and the community
 * accounts named in the environment. The language choice is a component of its own that the
 * template can place. The fields are set once, when the footer is created, and no method changes
 * them later.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideGlobe } from '@ui-kit/icons';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';
import { LanguageChoiceComponent } from './language-choice.component';

const { twitter, youtube, instagram, discordInvitation } = environment.community;

/** The band at the bottom of every page. */
@Component({
  selector: 'app-footer',
  imports: [LanguageChoiceComponent, LucideGlobe, OutsideLinkDirective, RouterLink],
  templateUrl: './footer.component.html',
  styleUrl: './footer.component.css',
})
export class FooterComponent {
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  protected readonly version = AppConstants.VERSION;
  protected readonly logo = `${AppConstants.BUCKET}/media/logoHorizontal2.svg`;

  /**
   * An account without an address drops out, because flatMap puts an empty list in its place: with
   * only twitter and youtube set, two links remain, in the order written here.
   */
  protected readonly socialLinks = [
    { name: 'Twitter', icon: 'x', address: twitter },
    { name: 'youtube', icon: 'youtube', address: youtube },
    { name: 'instagram', icon: 'instagram', address: instagram },
    { name: 'discord server', icon: 'discord', address: discordInvitation },
  ].flatMap(({ address, ...link }) => (address ? { ...link, address } : []));
}
