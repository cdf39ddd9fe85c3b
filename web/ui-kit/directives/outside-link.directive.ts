/*
 * Gives the anchor its address as a plain href in a browser, where `openLink` does nothing. On the
 * desktop the href is left out, and a click or Enter hands the address to the IPC service. Role
 * and tabindex then restore what an anchor without href loses.
 */
import { Directive, inject, input } from '@angular/core';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { IpcService } from '@kernel/desktop/ipc.service';

/** A link to another site. From the launcher it opens in the system's browser. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: 'a[outsideLink]',
  host: {
    '[attr.href]': 'isDesktop ? null : outsideLink()',
    '[attr.role]': "isDesktop ? 'link' : null",
    '[attr.tabindex]': 'isDesktop ? 0 : null',
    '(click)': 'openLink()',
    '(keydown.enter)': 'openLink()',
  },
})
export class OutsideLinkDirective {
  readonly outsideLink = input.required<string>();

  private readonly ipc = inject(IpcService);
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;

  protected openLink(): void {
    if (this.isDesktop) this.ipc.openExternalLink(this.outsideLink());
  }
}
