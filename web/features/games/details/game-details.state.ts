import type { Role } from '@kernel/environment/app-constants';
import type { Game, GameSummary } from '@kernel/records/game';

/** A game as its page shows it, published or not yet approved. */
export interface ShownGame extends Game {
  /** The description, ready to be shown. */
  readonly frontDescription: string;
  /** Of a game that awaits approval: the stored names of its images. */
  readonly imageNames?: readonly string[];
}

/** What the visitor may do with the game. */
export interface GamePermissions {
  readonly hasGameInAccount: boolean;
  readonly isAdmin: boolean;
  readonly isDeveloper: boolean;
  readonly isModerator: boolean;
  readonly canEdit: boolean;
  readonly role: Role;
}

export type Vote = 'positive' | 'negative';

export interface GameDetailsState {
  readonly loading: { readonly update: boolean };
  readonly isPendingGame: boolean;
  readonly game: ShownGame | undefined;
  readonly relatedGames: readonly GameSummary[];
  readonly isDesktop: boolean;
  readonly isLoggedIn: boolean;
  readonly permissions: GamePermissions;
  readonly loggedUserId: number | undefined;
  readonly selectedVote: Vote | undefined;
}
