import type { Role } from '@kernel/environment/app-constants';
import type { GameRequirements } from '@kernel/records/game';

/** An account, as administrators see it. */
export interface AdminUser {
  readonly id: number;
  readonly avatar: string;
  readonly banner: string;
  readonly email: string;
  readonly nick: string;
  readonly role: Role;
  readonly registerDate: string;
  readonly strikes: number;
  readonly bannedUntil: string | null;
  readonly hasBan: boolean;
  readonly hasPermanentBan: boolean;
}

/** Holds only what was changed, as the other edits do. */
export type UserEdit = Pick<AdminUser, 'id'> & Partial<Pick<AdminUser, 'nick' | 'email' | 'role'>>;

export interface AdminGame {
  readonly id: number;
  readonly title: string;
  /** HTML. */
  readonly description: string;
  readonly shortDescription: string;
  readonly engine: string;
  readonly developer: { readonly id: number; readonly name: string };
  readonly images: readonly string[];
  readonly launchDate: string;
  readonly technologies: readonly string[];
  readonly coverUrl: string;
  readonly windowsFileUrl: string;
  readonly linuxFileUrl: string;
  /** Of the Windows build. */
  readonly version: string;
  readonly linuxVersion: string;
  readonly genresNames: readonly string[];
  readonly requirements: Readonly<Partial<GameRequirements>>;
  readonly isPrivate: boolean;
  readonly isDeleted: boolean;
  readonly ban: unknown;
}

interface ArticleTexts {
  readonly title: string;
  /** HTML. */
  readonly content: string;
  readonly author: string;
}

export interface NewArticle extends ArticleTexts {
  readonly cover: File | undefined;
  /** For the list; the server has its own. */
  readonly date: string;
  /** What came in the same one already is changed, and nothing second created. */
  readonly attempt?: string;
}

export interface ArticleEdit extends Partial<ArticleTexts> {
  readonly id: number;
  /** Only when another one was chosen. */
  readonly cover: File | undefined;
}

export interface NewGame {
  readonly title: string;
  readonly description: string;
  readonly shortDescription: string;
  /** JSON text. */
  readonly requirements: string;
  readonly cover: File | undefined;
  /** The developer's number. */
  readonly developer: number;
  readonly engine: string;
  /** In the same order. */
  readonly genres: { readonly ids: readonly number[]; readonly names: readonly string[] };
  readonly technologies: readonly string[];
  readonly version: string;
  readonly windowsFile: File | undefined;
  readonly linuxFile?: File;
}

export interface GameEdit extends Partial<NewGame> {
  readonly id: number;
}

export interface NewEvent {
  readonly name: string;
  /** HTML. */
  readonly description: string;
  readonly url: string;
  /** What developers must give to add a game. */
  readonly eventKey: string;
  readonly primaryColor: string;
  readonly secondaryColor: string;
  readonly icon: File | undefined;
  readonly banner: File | undefined;
  readonly homeBanner: File | undefined;
  /** Dates are texts in UTC. */
  readonly startDate?: string | undefined;
  readonly endDate?: string | undefined;
  readonly country?: string | undefined;
  /** Numbers of users. */
  readonly hosts?: readonly number[] | undefined;
  readonly instagramLink: string;
  readonly twitterLink: string;
  readonly webLink: string;
  /** As that of an article. */
  readonly attempt?: string;
}
