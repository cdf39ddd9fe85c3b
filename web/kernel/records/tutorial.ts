/** A part of an episode, on its own: a video, a piece of code or a text. */
export interface TutorialPart {
  title: string;
  type: 'video' | 'code' | 'text';
  /** Address of the video's frame, source code, or HTML. */
  content: string;
  /** Of code: its language's name for the syntax highlighter. */
  language: string | null;
  /** Of code: what stands above it. */
  description: string | null;
}

/** An episode of a game's course of code and tutorials. */
export interface TutorialEpisode {
  title: string;
  parts: TutorialPart[];
}

export interface CodeAndTutorialsReply {
  /** JSON text of the episodes. */
  codeAndTutorials: string;
  gameData: { id: number; title: string; cover: string };
}
