/*
 * Holds the links to the sections of the page with questions and legal texts, as pairs of a
 * fragment and a translated label. The fragments are the same in every language and have to match
 * the ids of the headings, so changing one breaks links that point to it, while a label can be
 * reworded freely. The labels are translated once, when the module is first imported, so
 * translations loaded at run time must be there before that.
 */
import type { GuideSection } from '@ui-kit/guide/section-links.component';

/** The side list says some headings in other words. */
export const QUESTIONS: readonly GuideSection[] = [
  {
    fragment: 'what-is-quorvel-games',
    label: $localize`:@@info.faq.whatIs:What is Quorvel Games?`,
  },
  { fragment: 'who-are-we', label: $localize`:@@info.faq.whoAreWe:Who are we?` },
  { fragment: 'how-do-i-publish', label: $localize`:@@info.faq.publish:How do I publish a game?` },
  {
    fragment: 'can-i-upload-html-games',
    label: $localize`:@@info.faq.html:Can I upload HTML games?`,
  },
  {
    fragment: 'how-long-to-approve',
    label: $localize`:@@info.faq.howLong:How long does it take to approve my game?`,
  },
  {
    fragment: 'content-is-mine',
    label: $localize`:@@info.faq.mine:All content I upload is still mine?`,
  },
  {
    fragment: 'something-to-do-with-nft',
    label: $localize`:@@info.faq.nft:Do you have something to do with NFTs or Blockchain?`,
  },
  {
    fragment: 'can-i-manage-content',
    label: $localize`:@@info.faq.manage:Can I manage the content I upload?`,
  },
  { fragment: 'can-i-sell-games', label: $localize`:@@info.faq.sell:Can I sell my games?` },
  {
    fragment: 'do-i-need-download-app',
    label: $localize`:@@info.faq.app:Do I need to download the app?`,
  },
  {
    fragment: 'when-out-of-beta',
    label: $localize`:@@info.faq.beta:When will Quorvel Games come out of beta?`,
  },
  {
    fragment: 'how-do-i-host-a-game-jam',
    label: $localize`:@@info.faq.jam:How do I host a game jam?`,
  },
  { fragment: 'how-to-contact-us', label: $localize`:@@info.faq.contact:How to contact us` },
];

/**
 * Kept apart from the questions, so that the page can list the two groups separately.
 */
export const LEGAL_TEXTS: readonly GuideSection[] = [
  { fragment: 'privacy-policy', label: $localize`:@@info.privacy.title:Privacy policy` },
  { fragment: 'terms-and-conditions', label: $localize`:@@info.terms.title:Terms and Conditions` },
];
