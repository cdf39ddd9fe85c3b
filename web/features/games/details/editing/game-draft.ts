import { type MadeWith, NOTHING_NAMED } from '@kernel/games/made-with';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { GameRequirements } from '@kernel/records/game';
import type { ShownGame } from '../game-details.state';
import type { GameUpdate } from './game-updates';

/** The values in the forms of the page, one entry for each form. */
export interface GameDraft {
  title: string;
  shortDescription: string;
  /** HTML. */
  description: string;
  /** Numbers of genres. */
  genre: number[];
  technologies: MadeWith;
  requirements: GameRequirements;
  teamSize: number | null;
  /** 1 for a private game, else 0. */
  visibility: number;
}

export type DraftField = keyof GameDraft;

/** What each form starts from. */
export const STORED: { [Field in DraftField]: (game: ShownGame) => GameDraft[Field] } = {
  title: ({ title }) => title,
  shortDescription: ({ shortDescription }) => shortDescription,
  description: ({ description }) => description,
  genre: ({ genres }) => genres.map(({ id }) => id),
  technologies: ({ engine, technologies }) => ({ engine, technologies }),
  requirements: ({ requirements }) => ({ ...NO_REQUIREMENTS, ...requirements }),
  teamSize: ({ teamSize }) => teamSize,
  visibility: ({ isPrivate }) => (isPrivate ? 1 : 0),
};

/** What each form changes of the game. */
export const CHANGES: { [Field in DraftField]: (value: GameDraft[Field]) => GameUpdate } = {
  title: (title) => ({ title }),
  shortDescription: (shortDescription) => ({ shortDescription }),
  description: (description) => ({ description }),
  genre: (genres) => ({ genres }),
  technologies: ({ engine, technologies }) => ({ engine, technologies: [...technologies] }),
  requirements: (requirements) => ({ requirements }),
  // An emptied field takes the size off the page.
  teamSize: (teamSize) => ({ teamSize: teamSize ?? 0 }),
  visibility: (visibility) => ({ isPrivate: visibility === 1 }),
};

type Parts = Readonly<Record<string, unknown>>;

/** A field by those of its parts that are changed apart from each other, such as single requirements. */
export const partsOf = (value: GameDraft[DraftField]): Parts =>
  value && typeof value === 'object' && !Array.isArray(value) ? { ...value } : { value };

export const wholeOf = (parts: Parts): unknown => ('value' in parts ? parts['value'] : parts);

export const EMPTY_DRAFT: GameDraft = {
  title: '',
  shortDescription: '',
  description: '',
  genre: [],
  technologies: NOTHING_NAMED,
  requirements: NO_REQUIREMENTS,
  teamSize: null,
  visibility: 0,
};
