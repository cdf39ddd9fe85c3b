/*
 * Lists what can be managed about a game: buttons that open the dialogs of OwnerDialogsComponent,
 * and links to the pages for tutorials and news. The menu keeps no state of its own; the store
 * decides which heading and entries are shown, and a click reaches through the `dialogs` input to
 * one dialog and opens it. Entries for videos, events, tutorials, news and deletion are left out
 * while the game is pending.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideGraduationCap, LucideNewspaper } from '@ui-kit/icons';
import {
  LucideClapperboard,
  LucideImages,
  LucidePackageCheck,
  LucidePackageMinus,
  LucideTicket,
} from '@ui-kit/icons/tool-icons';
import { GameDetailsStore } from '../game-details.store';
import type { OwnerDialogsComponent } from './owner-dialogs.component';

/** What the game's developers manage in dialogs. */
@Component({
  selector: 'app-owner-menu',
  imports: [
    LucideClapperboard,
    LucideGraduationCap,
    LucideImages,
    LucideNewspaper,
    LucidePackageCheck,
    LucidePackageMinus,
    LucideTicket,
    RouterLink,
  ],
  template: `
    @if (store.permissions.isDeveloper()) {
      <h2 i18n="@@games.owner.title">Your game</h2>
    } @else {
      <h2 i18n="@@games.owner.manage">Manage the game</h2>
    }
    @if (store.game(); as game) {
      <button type="button" class="menu-entry" (click)="dialogs().imagesDialog()!.open()">
        <svg lucideImages [size]="20"></svg>
        <ng-container i18n="@@games.owner.images">Images</ng-container>
      </button>

      @if (!store.isPendingGame()) {
        <button type="button" class="menu-entry" (click)="dialogs().videosDialog()!.open()">
          <svg lucideClapperboard [size]="20"></svg>
          <ng-container i18n="@@games.owner.videos">Videos</ng-container>
        </button>
        <button type="button" class="menu-entry" (click)="dialogs().eventDialog()!.open()">
          <svg lucideTicket [size]="20"></svg>
          <ng-container i18n="@@games.owner.event">Send to an event</ng-container>
        </button>

        @let page = ['/games', game.urlIdentifier || game.id];
        <a class="menu-entry" [routerLink]="[...page, 'code-and-tutorials']">
          <svg lucideGraduationCap [size]="20"></svg>
          <ng-container i18n="@@games.tutorials.link">Code and tutorials</ng-container>
        </a>
        <a class="menu-entry" [routerLink]="[...page, 'news']">
          <svg lucideNewspaper [size]="20"></svg>
          <ng-container i18n="@@games.owner.news">Write new or announcement</ng-container>
        </a>

        <button type="button" class="menu-entry" (click)="dialogs().deletionDialog()!.open()">
          <svg lucidePackageMinus [size]="20"></svg>
          <ng-container i18n="@@games.builds.title">Delete a build</ng-container>
        </button>
      }
      <button type="button" class="menu-entry" (click)="dialogs().updateDialog()!.open()">
        <svg lucidePackageCheck [size]="20"></svg>
        <ng-container i18n="@@games.owner.update">Update builds</ng-container>
      </button>
    }
  `,
  styles: `
    h2 {
      font-size: var(--text-lg);
    }
  `,
})
export class OwnerMenuComponent {
  /**
   * The dialogs live outside the menu, so it gets their component as an input. Their signals are
   * read at the click and asserted with `!`, which holds because both templates show the same
   * entries and dialogs under the same isPendingGame test; change the two together.
   */
  readonly dialogs = input.required<OwnerDialogsComponent>();
  /**
   * The links use the game's urlIdentifier, or its id when that is empty: a game with id 5 and no
   * identifier leads to /games/5/news.
   */
  protected readonly store = inject(GameDetailsStore);
}
