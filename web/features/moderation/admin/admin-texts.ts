/*
 * Supplies the wording that the shared review pages use inside the administrators' panel; the
 * routes provide it under PANEL_TEXTS. The notices go through $localize and can be translated,
 * while the labels are plain English strings.
 */
import type { PanelTexts } from '../reviews/panel-texts';

/**
 * Shared by the permanent and the temporary ban. The id after `@@` is fixed, so a translation is
 * still found when the English text changes.
 */
const userBanned = $localize`:@@administration.userBan.title:User banned`;

/** What the panel says differently from that of the moderators. */
export const adminTexts: PanelTexts = {
  totalGameReports: 'Total game reports:',
  totalUserReports: 'Total user reports:',
  isSearchable: false,
  reject: 'Unapprove',
  gameApproved: {
    title: $localize`:@@administration.approved.title:Game approved`,
    text: $localize`:@@administration.approved.text:The game is approved and the user notified`,
  },
  gameRejected: {
    title: $localize`:@@administration.rejected.title:Game rejected`,
    text: $localize`:@@administration.rejected.text:The game is rejected and the user notified`,
  },
  gameBanned: {
    title: $localize`:@@administration.gameBan.title:Game banned`,
    text: $localize`:@@administration.gameBan.text:This game is now banned, it will appear on banned games when the developer request unban`,
  },
  permanentlyBanned: {
    title: userBanned,
    text: $localize`:@@administration.permanentBan.text:This user is now permanently banned`,
  },
  temporallyBanned: {
    title: userBanned,
    text: $localize`:@@administration.temporalBan.text:This user is now temporally banned`,
  },
};
