/*
 * Offers the chat server's widget and a timeline, each depending on its own community setting. The
 * widget's address is ready when the component is created, while the timeline's script waits for
 * the first render.
 */
import { Component, ElementRef, afterNextRender, inject, viewChild } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { environment } from '@kernel/environment/environment';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';

/** The platform's chat server and its timeline, as far as their addresses are set. */
@Component({
  selector: 'app-community',
  imports: [OutsideLinkDirective],
  templateUrl: './community.component.html',
  styleUrl: './community.component.css',
})
export class CommunityComponent {
  protected readonly community = environment.community;
  /**
   * Angular does not accept a plain string as a resource address, hence the bypass. The id is
   * encoded so that it stays one parameter. Without a server the value stays falsy.
   */
  protected readonly widget =
    this.community.discordServer &&
    inject(DomSanitizer).bypassSecurityTrustResourceUrl(
      `https://discord.com/widget?id=${encodeURIComponent(this.community.discordServer)}&theme=dark`,
    );

  private readonly secondaryCard = viewChild<ElementRef<HTMLElement>>('secondaryCard');

  constructor() {
    // Runs in the browser only, and once the view query can find the card.
    afterNextRender(() => this.loadTimeline());
  }

  /** The script turns the link in the card into the timeline. */
  private loadTimeline(): void {
    const { twitterWidgets } = this.community;
    const card = this.secondaryCard()?.nativeElement;
    if (!twitterWidgets || !card) return;
    const script = card.ownerDocument.createElement('script');
    script.src = twitterWidgets;
    script.async = true;
    card.append(script);
  }
}
