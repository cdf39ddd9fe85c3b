import type { GameField } from '../../web/kernel/games/game-fields.ts';
import { videoOf } from '../../web/kernel/games/video-link.ts';
import type { Row } from '../data/rows.ts';
import { badRequest, forbidden } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { GENRES } from './genres.ts';

const REQUIREMENTS = ['os', 'cpu', 'gpu', 'ram', 'storage', 'other'] as const;
const PART_TYPES = ['video', 'code', 'text'] as const;
const MAX_VIDEOS = 10;

/** The address in the form that pages can show in a frame, whichever form a player copied. */
function toVideoAddress(address: unknown): string {
  const id = typeof address === 'string' && videoOf(address);
  if (!id) throw badRequest('The video must be a link to YouTube');
  return `https://www.youtube.com/embed/${id}`;
}

export function addVideos(stored: string, addresses: readonly unknown[]): string[] {
  const videos = [
    ...new Set([...(JSON.parse(stored) as string[]), ...addresses.map(toVideoAddress)]),
  ];
  if (videos.length > MAX_VIDEOS) {
    // Pages take a bad request for a wrong link.
    throw forbidden({
      en: `A game has ${MAX_VIDEOS} videos at most`,
      es: `Un juego tiene ${MAX_VIDEOS} vídeos como máximo`,
    });
  }
  return videos;
}

function readList(fields: Fields, name: string, max: number): unknown[] {
  const list = fields.jsonList(name);
  if (!list.length || list.length > max) {
    throw badRequest(`${name} must be a list of 1 to ${max} entries`);
  }
  return list;
}

function readGenres(fields: Fields): string {
  const ids = [...new Set(readList(fields, 'genres', 3))];
  if (!ids.every((id) => GENRES.some((genre) => genre.id === id))) {
    throw badRequest('genres must hold numbers of genres');
  }
  return JSON.stringify(ids);
}

function readTechnologies(fields: Fields): string {
  const names = readList(fields, 'technologies', 8);
  return JSON.stringify(
    names.map((name) => new Fields({ technology: name }).text('technology', { min: 1, max: 60 })),
  );
}

function readRequirements(fields: Fields): string {
  const requirements = new Fields(fields.json('requirements'));
  return JSON.stringify(
    Object.fromEntries(
      REQUIREMENTS.map((name) => [name, requirements.optionalText(name, { max: 500 }) ?? '']),
    ),
  );
}

function readTutorials(fields: Fields): string {
  // Like every long text, they carry their pictures along.
  const episodes = fields.json('codeAndTutorials', { max: 5_000_000 });
  if (!Array.isArray(episodes)) throw badRequest('codeAndTutorials must be a list');
  const course = episodes.map((entry) => {
    const episode = new Fields(entry);
    return {
      title: episode.text('title', { max: 300 }),
      parts: episode.list('parts').map((value) => {
        const part = new Fields(value);
        const type = part.oneOf('type', PART_TYPES);
        const content = part.text('content', { max: 5_000_000 });
        return {
          title: part.text('title', { max: 300 }),
          type,
          // Developers may leave parts empty and fill them later.
          content: type === 'video' && content ? toVideoAddress(content) : content,
          language: part.optionalText('language', { max: 20 }) ?? null,
          description: part.optionalText('description') ?? null,
        };
      }),
    };
  });
  // What was added at the end and left as it was has nothing to show. Before others it keeps their
  // place: they can't be moved.
  const isBegun = ({ title, parts }: (typeof course)[number]) =>
    title || parts.some((part) => part.title || part.content || part.type !== 'video');
  return JSON.stringify(course.slice(0, course.findLastIndex(isBegun) + 1));
}

function readResolution(fields: Fields): string {
  const size = fields.text('htmlResolution');
  if (!/^\d{2,4}x\d{2,4}$/.test(size)) {
    throw badRequest('htmlResolution must be a size such as 800x600');
  }
  return size;
}

/** Pictures, videos and the address are read where they are kept. */
type ReadElsewhere = 'cover' | 'favicon' | 'images' | 'videos' | 'urlIdentifier';

/** What a game's developers may change about it; each field is read only when it was sent. */
const FIELDS: Readonly<Record<Exclude<GameField, ReadElsewhere>, (fields: Fields) => Row[string]>> =
  {
    title: (fields) => fields.visibleText('title', 60),
    shortDescription: (fields) => fields.visibleText('shortDescription', 320),
    description: (fields) => fields.text('description', { min: 1, max: 5_000_000 }),
    engine: (fields) => fields.text('engine', { min: 1, max: 40 }),
    technologies: readTechnologies,
    requirements: readRequirements,
    codeAndTutorials: readTutorials,
    genres: readGenres,
    // Nobody made it: the field was emptied.
    teamSize: (fields) => fields.optionalInteger('teamSize', { max: 10_000 }) || null,
    htmlResolution: readResolution,
    isPrivate: (fields) => fields.flag('isPrivate'),
    commentsActive: (fields) => fields.flag('commentsActive'),
    votesActive: (fields) => fields.flag('votesActive'),
    htmlDownloadable: (fields) => fields.flag('htmlDownloadable'),
  };

export const readChanges = (fields: Fields): Row =>
  Object.fromEntries(
    Object.entries(FIELDS)
      .filter(([name]) => fields.has(name))
      .map(([name, read]) => [name, read(fields)]),
  );
