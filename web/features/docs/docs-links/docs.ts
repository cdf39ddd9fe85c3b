/*
 * Holds the fixed table of documentation pages and their sections, from which the links between
 * them are built. `DocsLinksComponent` goes through `DOCS` in the order given here and adds to
 * each page whether its sections are open, so the order of the entries is the order of the links.
 * The `$localize` texts are evaluated once, together with the module, so translations loaded at
 * runtime have to be there before it.
 */
import type { GuideSection } from '@ui-kit/guide/section-links.component';

/**
 * A new page needs its id here and an entry in `DOCS`. The compiler refuses an entry with an
 * unknown id, but doesn't notice an id that has no entry.
 */
export type DocId = 'game-news' | 'tessolin' | 'game-jams';

/**
 * One documentation page as the links show it.
 */
export interface Doc {
  /**
   * Has to be unique: open pages are remembered by this value, so two entries that share it would
   * open and close together.
   */
  readonly doc: DocId;
  /**
   * Either localized or a plain string, which then reads the same in every language.
   */
  readonly heading: string;
  /**
   * Kept in the order of display. Only the label of a section is translated; its fragment is the
   * same in every language.
   */
  readonly sections: readonly GuideSection[];
}

/** The documentation pages and their sections; the labels are the headings of the pages. */
export const DOCS: readonly Doc[] = [
  {
    doc: 'game-news',
    heading: $localize`:@@docs.gameNews.heading:Game News`,
    sections: [
      {
        fragment: 'creating-game-new',
        label: $localize`:@@docs.gameNews.creating:Creating a Game New`,
      },
      {
        fragment: 'updating-game-new',
        label: $localize`:@@docs.gameNews.updating:Updating a Game New`,
      },
      {
        fragment: 'deleting-game-new',
        label: $localize`:@@docs.gameNews.deleting:Deleting a Game New`,
      },
    ],
  },
  {
    doc: 'tessolin',
    heading: 'Tessolin (CLI)',
    sections: [
      { fragment: 'introduction', label: $localize`:@@docs.tessolin.introduction:Introduction` },
      { fragment: 'installation', label: $localize`:@@docs.tessolin.installation:Installation` },
      { fragment: 'updates', label: $localize`:@@docs.tessolin.updates:Updates` },
      {
        fragment: 'authentication',
        label: $localize`:@@docs.tessolin.authentication:Authentication`,
      },
      {
        fragment: 'target-game',
        label: $localize`:@@docs.tessolin.target:Setting up a target game`,
      },
      {
        fragment: 'uploading-builds',
        label: $localize`:@@docs.tessolin.uploading:Uploading builds`,
      },
      { fragment: 'game-posts', label: $localize`:@@docs.tessolin.posts:Creating game posts` },
      { fragment: 'doctor', label: 'Doctor' },
    ],
  },
  {
    doc: 'game-jams',
    heading: 'Game Jams',
    sections: [
      {
        fragment: 'hosting-a-game-jam',
        label: $localize`:@@docs.gameJams.hosting:Hosting a Game Jam`,
      },
      {
        fragment: 'joining-a-game-jam',
        label: $localize`:@@docs.gameJams.joining:Joining a Game Jam`,
      },
      {
        fragment: 'submit-a-game-to-a-jam',
        label: $localize`:@@docs.gameJams.submitting:Submit a Game to a Jam`,
      },
      { fragment: 'late-submissions', label: 'Late Submissions' },
      {
        fragment: 'voting-in-a-game-jam',
        label: $localize`:@@docs.gameJams.voting:Voting in a Game Jam`,
      },
      {
        fragment: 'viewing-my-game-jams',
        label: $localize`:@@docs.gameJams.mine:Viewing my Game Jams`,
      },
      { fragment: 'game-jam-winners', label: $localize`:@@docs.gameJams.winners:Game Jam Winners` },
      {
        fragment: 'customizing-game-jams',
        label: $localize`:@@docs.gameJams.styling:Customizing Game Jams`,
      },
      {
        fragment: 'moderation-of-game-jams',
        label: $localize`:@@docs.gameJams.moderation:Moderation of Game Jams`,
      },
      {
        fragment: 'updating-game-jams',
        label: $localize`:@@docs.gameJams.updating:Updating Game Jams`,
      },
      {
        fragment: 'game-jams-editions',
        label: $localize`:@@docs.gameJams.editions:Game Jams Editions`,
      },
      {
        fragment: 'game-jams-submissions-selections',
        label: $localize`:@@docs.gameJams.selections:Game Jams Submissions Selections`,
      },
      { fragment: 'banned-game-jams', label: $localize`:@@docs.gameJams.banned:Banned Game Jams` },
      {
        fragment: 'future-of-game-jams',
        label: $localize`:@@docs.gameJams.future:Future of Game Jams`,
      },
    ],
  },
];
