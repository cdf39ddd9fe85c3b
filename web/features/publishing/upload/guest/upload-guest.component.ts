/*
 * Gives its template two fixed values: a sample manifest, and the parameters for a link to the
 * sign-in page.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { LucideGlobe, LucideRocket } from '@ui-kit/icons';
import { LucideBrush, LucideMessagesSquare, LucideMonitorDown } from '@ui-kit/icons/tool-icons';

/** Tells visitors why they should publish their games here. */
@Component({
  selector: 'app-upload-guest',
  imports: [
    LucideBrush,
    LucideGlobe,
    LucideMessagesSquare,
    LucideMonitorDown,
    LucideRocket,
    RouterLink,
  ],
  templateUrl: './upload-guest.component.html',
  styleUrl: './upload-guest.component.css',
})
export class UploadGuestComponent {
  /**
   * Braces in a template's own text have a meaning for Angular; bound from a field, they are shown
   * as they are.
   */
  protected readonly manifest =
    '{ "name": "Game Title", "path": "example/game.exe", "version": "1.0.0" }';
  /** Signing in leads back here. */
  protected readonly loginParams = loginParams();
}
