import sharp from 'sharp';
import type { Database } from '../data/database.ts';
import type { Pictures } from '../data/pictures.ts';
import { Drawing } from '../drawing/drawing.ts';
import { SCREENSHOT } from '../games/pictures.ts';
import type { Jam } from '../jams/jam.ts';
import { rank } from '../jams/votes.ts';
import { JAMS, type SampleJam } from './jams.ts';
import type { Person } from './people.ts';

const ICON = { large: 512, medium: 200, small: 100 };
const DAY = 24 * 60 * 60 * 1000;

/** On the hour, as people choose dates. */
const inDays = (days: number | undefined): string | null => {
  if (days === undefined) return null;
  const hour = new Date(Date.now() + days * DAY);
  hour.setMinutes(0, 0, 0);
  return hour.toISOString();
};

const render = (drawing: Drawing) => sharp(Buffer.from(drawing.toString())).png().toBuffer();

function scene({ look }: SampleJam, width: number, height: number): Drawing {
  const drawing = new Drawing(width, height, 11).sky(...look.sky).stars(90, 0.5);
  drawing.glow(width / 2, height / 2, height * 0.7, look.sky.at(-1)!, 0.6);
  look.hills.forEach((color, index) =>
    drawing.hills({ top: 0.72 + index * 0.12, rise: 0.09, color, peaks: 7 + index * 2 }),
  );
  return drawing;
}

function paintBanner(jam: SampleJam): Promise<Buffer> {
  const drawing = scene(jam, 1920, 480);
  for (const x of [230, 1690]) {
    drawing.add(`<g transform="translate(${x} 250) scale(3.2)">${jam.look.emblem}</g>`);
  }
  const strokes = [
    { color: jam.primaryColor, width: 4.6 },
    { color: '#fff', width: 1.8 },
  ];
  return render(drawing.title([jam.name], { top: 0.27, height: 0.4, inset: 0.23 }, { strokes }));
}

function paintIcon(jam: SampleJam): Promise<Buffer> {
  const drawing = scene(jam, 512, 512);
  return render(drawing.add(`<g transform="translate(256 256) scale(4)">${jam.look.emblem}</g>`));
}

/** Draws the jams' pictures and keeps them; answers with their names, jam by jam. */
export const addJamPictures = (pictures: Pictures) =>
  Promise.all(
    JAMS.map(async (jam) => {
      const [banner, icon] = await Promise.all([paintBanner(jam), paintIcon(jam)]);
      return {
        banner: await pictures.save('jams', banner, SCREENSHOT),
        icon: await pictures.save('jams', icon, ICON),
      };
    }),
  );

type Row = Readonly<Record<string, string | number | null>>;

interface Known {
  readonly insert: (table: string, row: Row) => number;
  readonly addressOf: (name: string) => string;
  readonly people: Readonly<Record<Person, number>>;
  /** By title. */
  readonly games: ReadonlyMap<string, { readonly id: number; readonly developer: Person }>;
}

export function addJams(
  database: Database,
  pictures: Awaited<ReturnType<typeof addJamPictures>>,
  { insert, addressOf, people, games }: Known,
): void {
  const jamIds = new Map<string, number>();
  for (const [index, jam] of JAMS.entries()) {
    const jamId = insert('jams', {
      ...pictures[index],
      url: addressOf(jam.name),
      creatorId: people[jam.creator],
      name: jam.name,
      description: jam.description,
      text: jam.text,
      primaryColor: jam.primaryColor,
      secondaryColor: jam.secondaryColor,
      tags: JSON.stringify(jam.tags),
      startDate: inDays(jam.start),
      endDate: inDays(jam.end),
      votingStart: inDays(jam.votingStart),
      votingEnd: inDays(jam.votingEnd),
      votingType: jam.votingType,
      votingScope: 'all',
      votingCategories: JSON.stringify(jam.votingCategories ?? []),
      customFields: JSON.stringify(jam.customFields ?? []),
      automaticFinish: 1,
      finished: jam.isFinished ? 1 : 0,
      editionOf: jamIds.get(jam.editionOf ?? '') ?? null,
    });
    jamIds.set(jam.name, jamId);
    for (const host of jam.hosts) insert('jamHosts', { jamId, userId: people[host] });

    const joinDate = inDays(Math.min(jam.start, -1))!;
    const entrants = jam.submissions.map(({ game }) => games.get(game)!.developer);
    for (const person of new Set([...jam.participants, ...entrants])) {
      insert('jamParticipants', { jamId, userId: people[person], isAccepted: 1, joinDate });
    }
    for (const { game, answers = [], votes = {} } of jam.submissions) {
      const { id, developer } = games.get(game)!;
      const submissionId = insert('jamSubmissions', {
        jamId,
        userId: people[developer],
        gameId: id,
        answers: JSON.stringify(answers),
        isSelected: jam.selection?.includes(game) ? 1 : 0,
        date: joinDate,
      });
      for (const [voter, stars] of Object.entries(votes)) {
        insert('jamVotes', {
          submissionId,
          userId: people[voter as Person],
          ratings: stars.length ? JSON.stringify(stars) : null,
        });
      }
    }
    if (!jam.isFinished) continue;
    const results = rank(database, database.get<Jam>('SELECT * FROM jams WHERE id = ?', jamId)!);
    database.run('UPDATE jams SET results = ? WHERE id = ?', JSON.stringify(results), jamId);
  }
}
