import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';

/** Where links to an episode lead; numbers count from 1. */
export const episodeAnchor = ({ title }: TutorialEpisode, episode: number) =>
  title || `episode${episode}`;

/** Where links to a part lead. */
export const partAnchor = ({ title }: TutorialPart, episode: number, part: number) =>
  title || `episode${episode}part${part}`;
