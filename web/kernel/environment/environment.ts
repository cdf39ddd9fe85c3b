// Settled when the application is built; the build puts the values in their place.
declare const QUORVEL_PRODUCTION: boolean;
declare const QUORVEL_DESKTOP: boolean;
declare const QUORVEL_SERVER: string;
declare const QUORVEL_BUCKET: string;
declare const QUORVEL_PUSH_KEY: string;
declare const QUORVEL_CAPTCHA_KEY: string;
declare const QUORVEL_COMMUNITY: Community;
declare const QUORVEL_ANALYTICS: Analytics | null;

/** Where the platform is to be found outside its own site. Pages leave out what is not set. */
interface Community {
  readonly twitter?: string;
  /** As in "@name". */
  readonly twitterHandle?: string;
  /** Address of the script that turns a link to the account into its timeline. */
  readonly twitterWidgets?: string;
  readonly youtube?: string;
  readonly instagram?: string;
  readonly discordInvitation?: string;
  /** The chat server's identifier. */
  readonly discordServer?: string;
  readonly contactEmail?: string;
  /** The founder's own account. */
  readonly founder?: string;
  readonly founderHandle?: string;
  /** Where the source code of the command-line tool lies; its releases are below it. */
  readonly tessolinRepository?: string;
  /** Whose idea the minigame is, and what it is called in the store at this address. */
  readonly minigameTitle?: string;
  readonly minigameAuthor?: string;
  readonly minigameStore?: string;
}

/** The tag that counts visits to the site. */
export interface Analytics {
  /** Address of the tag's script. */
  readonly script: string;
  /** What the visits are counted for. */
  readonly property: string;
}

/** Origins have no path and no trailing slash. */
export const environment = {
  production: QUORVEL_PRODUCTION,
  /** REST calls, and the public pages. */
  SERVER: QUORVEL_SERVER,
  /** Media, game files and build manifests. */
  BUCKET_ENDPOINT: QUORVEL_BUCKET,
  SOCKET_ENDPOINT: QUORVEL_SERVER,
  /** Built for the launcher. Whether a page runs in it is for DesktopEnvironmentService to say. */
  isDesktop: QUORVEL_DESKTOP,
  pushSubscriptionPublicKey: QUORVEL_PUSH_KEY,
  captchaV2PublicKey: QUORVEL_CAPTCHA_KEY,
  community: QUORVEL_COMMUNITY,
  analytics: QUORVEL_ANALYTICS,
} as const;
