/*
 * Holds the wording and the one switch in which staff panels differ, so that they can share lists,
 * rows and dialogs. Components inject PANEL_TEXTS and get the moderators' texts from its factory
 * unless a provider is found. A provided value replaces the whole object, so it has to fill every
 * entry.
 */
import { InjectionToken } from '@angular/core';

/**
 * Title and text are kept apart because the toast service takes them as two arguments.
 */
export interface ToastText {
  readonly title: string;
  readonly text: string;
}

/** In what the panels differ where they share lists, rows and dialogs. */
export interface PanelTexts {
  /**
   * Handed to the paged list as its total, so the wording includes the colon.
   */
  readonly totalGameReports: string;
  readonly totalUserReports: string;
  /** Whether submitted games and reports can be searched. */
  readonly isSearchable: boolean;
  readonly reject: string;
  readonly gameApproved: ToastText;
  readonly gameRejected: ToastText;
  readonly gameBanned: ToastText;
  readonly permanentlyBanned: ToastText;
  readonly temporallyBanned: ToastText;
}

/**
 * Permanent and temporal bans share this title; only their texts differ.
 */
const userBanned = $localize`:@@moderation.userBan.done:User Banned`;

/**
 * The localised messages are resolved when this module is evaluated, so translations loaded at run
 * time must be in place before that.
 */
const moderationTexts: PanelTexts = {
  totalGameReports: 'Total Reports:',
  totalUserReports: 'Total Reports:',
  isSearchable: true,
  reject: 'Reject',
  gameApproved: {
    title: $localize`:@@moderation.approved.title:Game Approved`,
    text: $localize`:@@moderation.approved.text:The game is approved and the user notified`,
  },
  gameRejected: {
    title: $localize`:@@moderation.reject.done.title:Game Rejected`,
    text: $localize`:@@moderation.reject.done.text:The game is rejected and the user notified`,
  },
  gameBanned: {
    title: $localize`:@@moderation.gameBan.done.title:Game Banned`,
    text: $localize`:@@moderation.gameBan.done.text:This game is now banned, it will appear on banned games when the developer request unban`,
  },
  permanentlyBanned: {
    title: userBanned,
    text: $localize`:@@moderation.permanentBan.done:This user is now permanently banned`,
  },
  temporallyBanned: {
    title: userBanned,
    text: $localize`:@@moderation.temporalBan.done:This user is now temporally banned`,
  },
};

/** Those of the moderators' panel, unless a feature provides its own. */
export const PANEL_TEXTS = new InjectionToken<PanelTexts>('texts of a staff panel', {
  factory: () => moderationTexts,
});
