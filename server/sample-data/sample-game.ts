import type { Drawing } from '../drawing/drawing.ts';
import type { Person } from './people.ts';

/** A text, and the answers to it with the passages they lead to; none at an end. */
type Passage = readonly [text: string, answers?: Readonly<Record<string, string>>];

/** A chapter of a game's code and tutorials. */
interface Episode {
  readonly title: string;
  readonly parts: readonly {
    readonly title: string;
    readonly type: 'video' | 'code' | 'text';
    readonly content: string;
    readonly language: string | null;
    readonly description: string | null;
  }[];
}

/** Something its developer has told the players since. */
interface NewsPost {
  readonly title: string;
  /** HTML. */
  readonly body: string;
  /** The post's address word. */
  readonly url?: string;
  /** Days since it was written, at the first start. */
  readonly age: number;
  /** Which screenshot is its picture; none unless given. */
  readonly moment?: number;
}

/** Everything about one of the games that are there from the first start on. */
export interface SampleGame {
  readonly title: string;
  readonly developer: Person;
  readonly shortDescription: string;
  /** HTML. */
  readonly description: string;
  readonly genres: readonly string[];
  readonly engine: string;
  readonly technologies: readonly string[];
  readonly teamSize: number;
  readonly storage: string;
  /** Days since its launch, at the first start. */
  readonly age: number;
  readonly downloads: number;
  readonly votes: readonly [positive: number, negative: number];
  /** Oldest first; an answer comes from the developer. */
  readonly comments: readonly {
    readonly by: Person;
    readonly text: string;
    readonly answer?: string;
  }[];
  readonly isFeatured?: boolean;
  /** A tiny game, with a small cover and a single screenshot. */
  readonly isPostcard?: boolean;
  readonly tutorials?: readonly Episode[];
  readonly news?: readonly NewsPost[];
  /** Its first minutes as a story to click through: the passages by name, from "start" on. */
  readonly prologue?: Readonly<Record<string, Passage>>;
  /** Moment 0 is the cover, 1 to 3 are screenshots. */
  draw(drawing: Drawing, moment: number): void;
}
