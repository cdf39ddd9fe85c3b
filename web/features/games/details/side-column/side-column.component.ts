/*
 * Gathers what stands beside the game: notices, votes, people, technologies, sharing, reports and
 * the owner's menu. Most of it is read from the page's store, and the computed values here follow
 * the store's signals by themselves. Two actions start in this class: featuring goes through the
 * store and changes the shown game, while reporting first sets a flag and then opens a dialog. The
 * owner's dialogs come in from outside and may be absent.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import {
  LucideEye,
  LucideEyeOff,
  LucideFlag,
  LucideGraduationCap,
  LucideHourglass,
  LucideStar,
  LucideTrophy,
} from '@ui-kit/icons';
import { DialogReportGame } from '@features/reports/index';
import { AppConstants } from '@kernel/environment/app-constants';
import { BUILD_PLATFORMS } from '@kernel/ports/build-upload';
import { ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { GameCardsComponent } from '@ui-kit/game-cards/game-cards.component';
import { ShareOptionsComponent } from '../../share/share-options.component';
import { EditButtonComponent } from '../editing/edit-button.component';
import { EditPlaceDirective } from '../editing/edit-place.directive';
import { EditableComponent } from '../editing/editable.component';
import { FaviconFormComponent } from '../editing/favicon-form.component';
import { GameEditor } from '../editing/game-editor';
import { GameDetailsStore } from '../game-details.store';
import { GameInfoComponent } from '../info/game-info.component';
import { BanNoticeComponent } from '../owner/ban-notice.component';
import type { OwnerDialogsComponent } from '../owner/owner-dialogs.component';
import { OwnerMenuComponent } from '../owner/owner-menu.component';
import { PublishNoticeComponent } from '../owner/publish-notice.component';
import { PeopleComponent } from '../people/people.component';
import { PlatformComponent } from '../platforms/platform.component';
import { TechnologiesComponent } from '../technologies/technologies.component';
import { GameVotesComponent } from '../votes/game-votes.component';

/** Everything about the game that is not the game itself. */
@Component({
  selector: 'app-side-column',
  imports: [
    BanNoticeComponent,
    DecimalPipe,
    DialogComponent,
    DialogReportGame,
    EditButtonComponent,
    EditPlaceDirective,
    EditableComponent,
    FaviconFormComponent,
    GameCardsComponent,
    GameInfoComponent,
    GameVotesComponent,
    LucideEye,
    LucideEyeOff,
    LucideFlag,
    LucideGraduationCap,
    LucideHourglass,
    LucideStar,
    LucideTrophy,
    OwnerMenuComponent,
    PeopleComponent,
    PlatformComponent,
    PublishNoticeComponent,
    RouterLink,
    ShareOptionsComponent,
    TechnologiesComponent,
  ],
  templateUrl: './side-column.component.html',
  styleUrls: ['../../../../ui-kit/coloured-card/own-colours.css', './side-column.component.css'],
})
export class SideColumnComponent {
  /** There for those who may edit the game. */
  readonly ownerDialogs = input<OwnerDialogsComponent>();

  protected readonly store = inject(GameDetailsStore);
  protected readonly editor = inject(GameEditor);
  private readonly toasts = inject(ToastService);
  protected readonly bucket = AppConstants.BUCKET;
  /**
   * The router's url starts with a slash, so it can follow the server's address directly. It is
   * read once, when the column is created, and doesn't follow later navigation.
   */
  protected readonly address = AppConstants.SERVER + inject(Router).url;

  /**
   * Reports are for logged-in visitors who are not the game's developers, and only while the game
   * is neither banned nor pending.
   */
  protected readonly mayReport = computed(() => {
    const { isLoggedIn, permissions, game, isPendingGame } = this.store;
    return isLoggedIn() && !permissions.isDeveloper() && !game()?.banInfo && !isPendingGame();
  });
  /** Of a game that awaits approval: announced, but their upload was broken off. */
  protected readonly missingBuilds = computed(() => {
    // A version '1.2' without a file puts its platform on the list. A deleted build has the
    // version '' and stays off it, and without a game the list is empty.
    const game = this.store.game();
    return BUILD_PLATFORMS.filter(
      (platform) => game?.[`${platform}Version`] && !game[`${platform}File`],
    );
  });
  /** The dialog is loaded for those who report something. */
  protected readonly isReported = signal(false);
  /**
   * Undefined as long as the template hasn't rendered the dialog.
   */
  private readonly reportDialog = viewChild<DialogComponent>('reportDialog');
  /**
   * Gets the signal itself and not its value, as there is no dialog yet when the fields are set.
   * Fields are set in order, so this one must stay below reportDialog.
   */
  private readonly openDialog = dialogOpener(this.reportDialog);

  protected feature(): void {
    const onError = (error: Error) => this.toasts.failure(error);
    // Switches between featured and not, by the flag as it is at the click. Success needs no
    // toast, so only onError is passed.
    if (this.store.game()!.isFeatured) void this.store.removeFeatureGame({ onError });
    else void this.store.featureGame({ onError });
  }

  protected report(): void {
    // The flag goes up before the dialog is asked for. It is never lowered here, so later reports
    // only open the dialog.
    this.isReported.set(true);
    this.openDialog();
  }
}
