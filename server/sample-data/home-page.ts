/*
 * Prepares what the home page shows at the first start: one banner and the platform's posts. For
 * each of them it finds a sample game by title, lets the game paint its cover at the size needed,
 * turns that SVG into a PNG and saves it. The returned rows join the saved pictures with the
 * texts, and ages in days become dates. Nothing is written to a database here; that is left to the
 * caller.
 */
import sharp from 'sharp';
import type { Pictures } from '../data/pictures.ts';
import { Drawing } from '../drawing/drawing.ts';
import { SCREENSHOT } from '../games/pictures.ts';
import type { SampleGame } from './sample-game.ts';

/** The game that the home page's banner leads to. */
const IN_BANNER = 'Lantern Drift';

/**
 * One post as it is written down here. The game has to match the title of a sample game exactly,
 * since the search for it has no fallback.
 */
interface Post {
  readonly title: string;
  /** HTML. */
  readonly content: string;
  /** Days since it was written, at the first start. */
  readonly age: number;
  /** Whose scenery the post's picture shows. */
  readonly game: string;
}

/** The platform's own posts. */
const POSTS: readonly Post[] = [
  {
    title: 'Game of the month: Night Shift FM',
    game: 'Night Shift FM',
    age: 3,
    content: `<p>It is three in the morning, the road is snowed in, and forty-eight people are listening to you. <strong>Night Shift FM</strong> is the quiet radio game that you voted for in December.</p>
      <p>We asked its maker how you write for a listener who never answers. "You leave gaps," she said. "People fill them with whoever they miss."</p>
      <blockquote>Play it with the lights off and something warm to drink.</blockquote>`,
  },
  {
    title: 'Your first game is closer than you think',
    game: 'Kettle Kingdom',
    age: 16,
    content: `<p>Every week somebody writes to us: "I would love to make a game, but I can't draw, and I can't code." Good news: neither could most of the people whose games you play here. This is what they told us.</p>
      <h3>1. Make it small. Smaller. Smaller still.</h3>
      <p>One room, one character, one thing to do. A game that takes three minutes and is finished teaches you more than a world map that never is. Paper Moon Games built Deep Signal as a single shell script, over two evenings.</p>
      <h3>2. Take a tool you can open today</h3>
      <p>The best engine is the one whose first tutorial you finish. Godot and Defold are free and small. GameMaker and RPG Maker bring most of what a first game needs. You can change later, and everyone does.</p>
      <ul><li>Want to tell a story? Start with text, and add pictures when the story asks for them.</li><li>Want things to jump? Start with a square that jumps. It will be fun before it is pretty.</li><li>Want to scare people? Start with the sound.</li></ul>
      <h3>3. Show it before you are ready</h3>
      <p>Give it to one friend, sit beside them, and say nothing. Write down every place where they stop. That list is worth more than a month of polishing.</p>
      <h3>4. Publish it</h3>
      <p>A published game has players, and players have ideas. Put it up as a browser game, so that nobody has to install anything, or add builds for Windows, Linux and Mac. Give it a cover that reads at the size of a thumb.</p>
      <p>Then begin the next one. It will be better, and you will know why.</p>
      <h3>What the people here would tell their younger selves</h3>
      <blockquote>Cut the inventory. Nobody has ever missed an inventory.</blockquote>
      <blockquote>Add the sound on the first day, not on the last.</blockquote>
      <blockquote>Keep the version that made you laugh, even when it is full of bugs.</blockquote>
      <p>We look forward to playing yours.</p>`,
  },
  {
    title: 'Welcome to Quorvel Games',
    game: 'Saffron Circuit',
    age: 41,
    content: `<p>Games by people, for people. Find something odd, play it in your browser or with the launcher, and tell its makers what you felt. They read every comment.</p>
      <p>If you make games yourself: uploading is free, and your game stays yours.</p>`,
  },
];

/**
 * Counts back from the moment of the call in days of 86,400,000 milliseconds and answers in UTC.
 * An age of 3 gives the same time of day three days ago, and 0 gives now.
 */
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

/** The rows behind the home page: its active banner and the first posts, with their pictures. */
export async function homePageRows(
  games: readonly SampleGame[],
  pictures: Pictures,
  linkTo: (game: string) => string,
) {
  // Paints at the final size instead of cropping a finished picture, so each game arranges its
  // scene for the very wide banner and for the less wide covers.
  const paint = async (folder: string, title: string, width: number, height: number) => {
    const drawing = new Drawing(width, height, 7);
    // Moment 0 is the cover scene. A title that no game has makes the search give undefined, the
    // call throws, and the whole result is rejected.
    games.find((game) => game.title === title)!.draw(drawing, 0);
    // The drawing's text is SVG, which sharp renders to pixels; the saved picture is therefore a
    // PNG before any work that the saving does.
    const picture = await sharp(Buffer.from(drawing.toString())).png().toBuffer();
    return pictures.save(folder, picture, SCREENSHOT);
  };
  // The pictures are made side by side, but the results keep the order of the list, whichever is
  // ready first. The banner must stay first for this unpacking to work, and the covers then follow
  // the order of the posts. One failure rejects everything.
  const [banner, ...covers] = await Promise.all([
    paint('home-banners', IN_BANNER, 1908, 376),
    ...POSTS.map(({ game }) => paint('articles', game, 1640, 576)),
  ]);
  // Each cover is matched to its post by position alone, so the posts must not be filtered or
  // sorted between painting and this step. The banner counts as shown from now on.
  return {
    banner: { banner, link: linkTo(IN_BANNER), shownSince: daysAgo(0) },
    articles: POSTS.map(({ title, content, age }, index) => ({
      title,
      content,
      author: 'Atlas',
      publishDate: daysAgo(age),
      cover: covers[index]!,
    })),
  };
}
