/*
 * Collects what the press kit template shows: contact details, the founder, logo files with their
 * sizes, and the community accounts. Names and texts are fixed when the component is created. The
 * constructor then calls updateMeta, which builds the preview picture from the media field, so
 * that field has to be set by an initialiser, before the constructor's body runs.
 */
import { Component, inject } from '@angular/core';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { MetaService } from '@kernel/meta/meta.service';
import { CONTACT_ADDRESS, NO_CONTACT_ADDRESS } from '../contact/contact-address';

const { twitter, instagram, youtube, discordInvitation, founder, founderHandle } =
  environment.community;

/** What the press needs to write about the platform. */
@Component({
  selector: 'app-presskit',
  templateUrl: './presskit.component.html',
  styleUrl: './presskit.component.css',
})
export class PresskitComponent {
  private readonly metaService = inject(MetaService);
  /**
   * Ends with a slash, so a file name can follow directly, as in updateMeta.
   */
  protected readonly media = `${AppConstants.BUCKET}/media/`;
  protected readonly contactAddress = CONTACT_ADDRESS;
  protected readonly noContactAddress = NO_CONTACT_ADDRESS;
  protected readonly founder = founder;
  protected readonly founderHandle = founderHandle;

  /**
   * The file names carry no folder and no extension; whoever builds an address from them has to
   * add both. Names go through $localize, which is read once, at creation.
   */
  protected readonly logos = [
    {
      name: $localize`:@@info.presskit.large:Large Horizontal Logo`,
      file: 'logoHorizontal2',
      width: 500,
      height: 100,
    },
    {
      name: $localize`:@@info.presskit.horizontal:Horizontal Logo`,
      file: 'logotipofinal',
      width: 400,
      height: 150,
    },
    {
      name: $localize`:@@info.presskit.icon:Normal Logo (icon)`,
      file: 'logoblue',
      width: 150,
      height: 180,
    },
    {
      name: $localize`:@@info.presskit.badge:Badge`,
      file: 'available-badge',
      width: 400,
      height: 160,
    },
  ];

  /**
   * Accounts whose address is missing or empty are filtered out, so the template needs no check of
   * its own.
   */
  protected readonly accounts = [
    { name: 'Twitter / X', icon: 'x', address: twitter },
    { name: 'Instagram', icon: 'instagram', address: instagram },
    { name: 'Youtube', icon: 'youtube', address: youtube },
    {
      name: $localize`:@@info.presskit.discord:Discord Server`,
      icon: 'discord',
      address: discordInvitation,
    },
  ].filter(({ address }) => address);

  constructor() {
    this.updateMeta();
  }

  updateMeta(): void {
    this.metaService.updateAll(
      'Press Kit - Quorvel Games',
      $localize`:@@info.presskit.description:Press Kit, here you will find info about us and you will find images of our logo in high quality`,
      `${this.media}logo.png`,
    );
    this.metaService.setCanonicalUrl('presskit');
  }
}
