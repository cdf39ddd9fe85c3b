import type { AppearanceStyles } from './appearance';
import type { GameSummary } from './game';
import type { UserRef } from './user';

export interface EventHomeBanner {
  id: number;
  file: string;
}

export interface Event {
  id: number;
  url: string;
  name: string;
  /** HTML. */
  description: string;
  icon: string;
  banner: string;
  homeBanner?: EventHomeBanner | null;
  primaryColor: string;
  secondaryColor: string;
  startDate?: string | null;
  endDate?: string | null;
  active: boolean;
  finished: boolean;
  hosts: UserRef[];
  /** With it developers send their games to the event. */
  eventKey: string;
  country: string;
  instagramLink: string;
  twitterLink: string;
  webLink: string;
  styles: AppearanceStyles | null;
}

/** A game as an event lists it. */
export interface EventGame extends GameSummary {
  developer: UserRef;
  collaborators?: UserRef[];
}
