import type { Role } from '@kernel/environment/app-constants';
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
  homeBanner: EventHomeBanner;
  primaryColor: string;
  secondaryColor: string;
  startDate?: string | null;
  endDate?: string | null;
  active: boolean;
  finished: boolean;
  hosts: UserRef[];
  /** With it developers send their games to the event; only those who look after it learn it. */
  eventKey?: string;
  country?: string | null;
  instagramLink?: string | null;
  twitterLink?: string | null;
  webLink?: string | null;
  styles: AppearanceStyles;
}

/** An event as its page works with it. */
export type ShownEvent = Event & {
  /** The description in the form in which it is shown. */
  readonly frontDescription: string;
};

/** An event as lists show it. */
export type ListedEvent = Pick<
  Event,
  | 'id'
  | 'url'
  | 'name'
  | 'icon'
  | 'primaryColor'
  | 'secondaryColor'
  | 'active'
  | 'finished'
  | 'startDate'
  | 'endDate'
  | 'country'
> & { totalGames: number };

/** What the visitor is to an event. */
export interface PersonalDataAboutEvent {
  isHost: boolean;
  role: Role;
}

/** A game as an event lists it. */
export interface EventGame extends GameSummary {
  developer: UserRef;
  collaborators?: UserRef[];
}
