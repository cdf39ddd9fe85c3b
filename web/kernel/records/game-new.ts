import type { GameSummary } from './game';

/** A news post of a game. */
export interface GameNew {
  id: number;
  title: string;
  /** HTML. */
  body: string;
  /** The post's address word. */
  url?: string | null;
  cover?: string | null;
  publishDate: string | number;
}

export type GameNewsGameInfo = Pick<
  GameSummary,
  'id' | 'title' | 'cover' | 'images' | 'urlIdentifier'
>;

export interface GameNewsPage {
  /** Of all pages. */
  totalItems: number;
  gameNews: GameNew[];
  gameInfo: GameNewsGameInfo;
}

export interface GameNewDetails {
  gameNew: GameNew;
  gameInfo: GameNewsGameInfo;
}
