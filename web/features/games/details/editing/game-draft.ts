import { AppConstants } from '@kernel/environment/app-constants';
import type { GameRequirements } from '@kernel/records/game';
import type { ShownGame } from '../game-details.state';
import type { GameUpdate } from './game-updates';

/** Stands for an engine that the developer names. */
export const OTHER_ENGINE = 'Other';

/** The values in the forms of the page, one entry for each form. */
export interface GameDraft {
  title: string;
  shortDescription: string;
  /** HTML. */
  description: string;
  /** Numbers of genres. */
  genre: number[];
  technologies: { engine: string; engineOther: string; technologies: string[] };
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
  technologies: ({ engine, technologies }) => ({
    engine: engine in AppConstants.ENGINE_LOGOS ? engine : OTHER_ENGINE,
    engineOther: engine,
    technologies,
  }),
  requirements: ({ requirements: { os, cpu, gpu, ram, storage, other } }) => ({
    os: os ?? '',
    cpu: cpu ?? '',
    gpu: gpu ?? '',
    ram: ram ?? '',
    storage: storage ?? '',
    other: other ?? '',
  }),
  teamSize: ({ teamSize }) => teamSize,
  visibility: ({ isPrivate }) => (isPrivate ? 1 : 0),
};

/** What each form changes of the game. */
export const CHANGES: { [Field in DraftField]: (value: GameDraft[Field]) => GameUpdate } = {
  title: (title) => ({ title }),
  shortDescription: (shortDescription) => ({ shortDescription }),
  description: (description) => ({ description }),
  genre: (genres) => ({ genres }),
  technologies: ({ engine, engineOther, technologies }) => ({
    engine: engine === OTHER_ENGINE ? engineOther : engine,
    technologies,
  }),
  requirements: (requirements) => ({ requirements }),
  // An emptied field takes the size off the page.
  teamSize: (teamSize) => ({ teamSize: teamSize ?? 0 }),
  visibility: (visibility) => ({ isPrivate: visibility === 1 }),
};

export const EMPTY_DRAFT: GameDraft = {
  title: '',
  shortDescription: '',
  description: '',
  genre: [],
  technologies: { engine: '', engineOther: '', technologies: [] },
  requirements: { os: '', cpu: '', gpu: '', ram: '', storage: '', other: '' },
  teamSize: null,
  visibility: 0,
};
