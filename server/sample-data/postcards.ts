/*
 * Turns a table of tiny stories into full sample games. An entry gives only words; the figures and
 * the looks come from its position in the table, mostly by remainders, so they vary but can be
 * worked out again. Moving an entry or putting one in the middle therefore changes the age,
 * downloads, votes and looks of those after it, while adding one at the end leaves the others
 * alone. The finished list goes behind the games that readGames finds in the games folder, and the
 * pictures are drawn only when draw is called.
 */
import type { Drawing } from '../drawing/drawing.ts';
import type { Person } from './people.ts';
import type { SampleGame } from './sample-game.ts';

/**
 * One row of the table. The title has to be unique, since games are later looked up by title and
 * get their address from it. The genre must be the exact name of an entry in GENRES, or gameRow
 * fails when it reads the id. In "ends" each key is a choice and each value the text that follows
 * it; 'start' cannot be a choice, because it would replace the opening page.
 */
type Postcard = readonly [
  title: string,
  developer: Person,
  genre: string,
  opening: string,
  ends: Readonly<Record<string, string>>,
];

/** Games with a single decision, made in one week. */
const POSTCARDS: readonly Postcard[] = [
  [
    'Last Ferry',
    'cartographer',
    'Adventure',
    'The last ferry leaves in one minute. Your hat has just decided to stay on the pier.',
    {
      'Run for the hat': 'You watch the ferry go. The hat suits the evening, and so do you.',
      'Run for the ferry': 'Somebody on the pier puts on your hat and waves with it.',
    },
  ],
  [
    'Moth Post Office',
    'fern',
    'Simulation',
    'A moth wants to send a letter to the moon. It has no stamp, only dust.',
    {
      'Take the dust': 'The letter glows all the way up. The moon answers with a tide.',
      'Explain the rules': 'The moth listens politely and eats the rules.',
    },
  ],
  [
    'Seven Spoons',
    'lucia',
    'Puzzle',
    'Six guests, seven spoons. Nobody at the table looks surprised.',
    {
      'Set a seventh place': 'The chair creaks. The soup is praised, very quietly.',
      'Hide the spoon': 'Halfway through dinner your pocket begins to stir.',
    },
  ],
  [
    'Elevator to Spring',
    'grumblebee',
    'Adventure',
    'The lift has a new button between the third floor and the fourth. It smells of rain.',
    {
      'Press it': 'The doors open on a meadow. Somebody has left a coat there, in your size.',
      'Take the stairs': 'Between the floors, through the wall, you hear bees.',
    },
  ],
  [
    'Snail Grand Prix',
    'fern',
    'Racing',
    'Third lap, third year. Your snail is in the lead and has just seen a lettuce.',
    {
      'Cheer louder': 'It finishes first, in April, and never looks at you again.',
      'Let it eat': 'You come last. It is the happiest photograph you own.',
    },
  ],
  [
    'The Quiet Piano',
    'lucia',
    'Adventure',
    'The piano in the attic plays only when nobody is listening. You are almost nobody.',
    {
      'Hold your breath': 'Eight bars, a little out of tune. They are about you.',
      'Sit down beside it': 'It lets you have the low notes.',
    },
  ],
  [
    'Cloud Repair',
    'grumblebee',
    'Simulation',
    'A cloud has come down in the yard with a puncture. You own tape and a trumpet.',
    {
      'Use the tape': 'It rises, rains once to test itself, and drifts off with a squeak.',
      'Use the trumpet': 'It fills with music. The weather report mentions jazz.',
    },
  ],
  [
    'Fox on Platform Nine',
    'cartographer',
    'Adventure',
    'A fox waits for the night train. It has a ticket, and you have its seat.',
    {
      'Offer the seat': 'It sleeps until the border, where it speaks for both of you.',
      'Ask to see the ticket': 'It is older than the railway. So, you notice, is the fox.',
    },
  ],
  [
    'Dragon Insurance',
    'player',
    'Management',
    'The dragon wants to insure its hoard against knights. You have a form for floods.',
    {
      'Cross out "flood"': 'It signs with a claw. Your desk is now covered too, by ash.',
      'Recommend a moat': 'One policy, two risks. The dragon calls you a professional.',
    },
  ],
  [
    'Teapot Submarine',
    'lucia',
    'Adventure',
    'At forty metres the lid begins to rattle. Outside, something large holds out a cup.',
    {
      Pour: 'It drinks, sighs, and pushes you gently back to the surface.',
      Dive: 'At fifty metres there is a table, and at the table there is a place for you.',
    },
  ],
  [
    'Midnight Bakery',
    'fern',
    'Simulation',
    'The bread is rising faster than you can open the windows.',
    {
      'Open the door': 'It goes out for a walk and comes back crusty.',
      'Eat faster': 'By dawn you and the street have reached an understanding.',
    },
  ],
  [
    'Two Umbrellas',
    'player',
    'Puzzle',
    'You have two umbrellas and one stranger. It is not raining yet.',
    {
      'Give one away': 'It begins at once, as if it had waited for you.',
      'Open both': 'The wind takes you as far as the bakery. The stranger applauds.',
    },
  ],
  [
    'Gravity Holiday',
    'grumblebee',
    'Arcade',
    'Gravity has the day off. The dog is at the ceiling and likes it there.',
    {
      'Join the dog': 'From up here the flat looks tidy.',
      'Call it down': 'It comes at midnight, together with the plates.',
    },
  ],
  [
    'Paper Whale',
    'cartographer',
    'Adventure',
    'You folded it out of a map. Now it is looking for the sea that was printed on it.',
    {
      'Fold a bigger sea': 'It takes nine atlases. The whale sings in contour lines.',
      'Show it the bath': 'It is patient with you. It swims one careful round.',
    },
  ],
  [
    'Robot Lost and Found',
    'player',
    'Simulation',
    'Somebody has handed in a robot. It says that it is the one who is looking for you.',
    {
      'Sign for it': 'It folds the receipt into a flower and keeps it.',
      'Ask what you lost': 'It opens a hatch. Inside is the summer you were nine.',
    },
  ],
  [
    'The Polite Ghost',
    'lucia',
    'Horror',
    'It knocks before it comes through the wall. You are in the bath.',
    {
      'Say "One moment"': 'It waits in the hall and haunts the umbrella stand.',
      'Say nothing': 'A towel floats in, warm, with its eyes closed.',
    },
  ],
  [
    'Cactus Sitter',
    'fern',
    'Simulation',
    'Your neighbour said: water it once. The cactus says: twice, and tell nobody.',
    {
      'Water it twice': 'It blooms out of season, and out of the window.',
      'Keep your word': 'It sulks for a week, then lends you a needle.',
    },
  ],
  [
    'Left Sock Kingdom',
    'grumblebee',
    'Adventure',
    'Behind the washing machine there is a throne, and on it sits your favourite sock.',
    {
      Kneel: 'You are knighted, softly. Your feet stay cold.',
      'Bring the right one': 'There is a wedding. The dryer plays the organ.',
    },
  ],
  [
    'Comet Sitting Service',
    'player',
    'Simulation',
    'It comes by every seventy-six years, and its parents are late.',
    {
      'Read it a story': 'It falls asleep over Portugal. Everybody makes a wish.',
      'Play catch': 'You win. You will hear about it in seventy-six years.',
    },
  ],
  [
    'Staircase Duel',
    'cartographer',
    'Fighting',
    'You meet on a stair that is wide enough for one. He has a sword, you have shopping.',
    {
      'Draw the baguette': 'A fine fight. You both eat the loser.',
      'Step aside': 'He steps aside too. You are still there, being polite.',
    },
  ],
  [
    'Radio for Owls',
    'fern',
    'Simulation',
    'You are on air. Your only listener has turned its head all the way round.',
    {
      'Play something slow': 'Far off in the wood, someone asks who. You tell them.',
      'Read the mouse news': 'The switchboard lights up for the first time.',
    },
  ],
  [
    'The Smallest Castle',
    'lucia',
    'Strategy',
    'Your castle has one tower, one guard and one enemy, who is at the gate with cake.',
    {
      'Let him in': 'The siege lasts until the coffee is finished.',
      'Raise the bridge': 'He eats the cake in front of you. History calls it the Long Afternoon.',
    },
  ],
  [
    'Borrowed Shadow',
    'grumblebee',
    'Puzzle',
    'The shadow at your feet is a head taller than you, and it is in a hurry.',
    {
      'Keep up with it': 'It leads you to a tall man who has been standing still since noon.',
      'Stand in the shade': 'When you come out you have three. One of them waves.',
    },
  ],
  [
    'Sunday Volcano',
    'player',
    'Survival',
    'The volcano only erupts on weekdays. It is five to midnight on Sunday.',
    {
      'Pack a bag': 'You forget the toothbrush. The volcano sends it after you.',
      'Sing it to sleep': 'Monday is cancelled. The village carries you home.',
    },
  ],
  [
    'Library of Keys',
    'cartographer',
    'Puzzle',
    'Every key here may be borrowed for a week. You have brought a door.',
    {
      'Try the oldest': 'It opens on the library, from the other side. You are overdue.',
      'Ask the librarian': 'She knocks. The door was never locked.',
    },
  ],
  [
    'Penguin Airlines',
    'fern',
    'Simulation',
    'Your captain speaks. He has never flown, but he has read about it on the ice.',
    {
      'Fasten your belt': 'You slide to Norway on your belly, in first class.',
      'Flap along': 'For a moment, somewhere over the sea, it works.',
    },
  ],
  [
    'One More Page',
    'lucia',
    'Visual Novel',
    'The book ends here, says the book. But you can feel another page.',
    {
      'Turn it': '"Very well," it says, and begins with your name.',
      'Close it': 'In the dark of the shelf it writes on, for whoever is next.',
    },
  ],
];

/**
 * Two or three colours each, handed to the sky as they come. The first is used again for the upper
 * ridge, so it has to suit land as well. "As const" makes each entry a tuple, which gives sky[0] a
 * definite type.
 */
const SKIES = [
  ['#1d2b64', '#f8cdda'],
  ['#0f2027', '#2c7a7b', '#f6e3b4'],
  ['#41295a', '#c94b4b', '#ffd194'],
  ['#16222a', '#3a6073', '#cfe8ef'],
  ['#3b1c32', '#b0413e', '#fcaa67'],
  ['#12343b', '#2d545e', '#e1b382'],
] as const;

/** One view for the cover and the screenshot: a sky, a light in it, land, and the title. */
function draw(d: Drawing, title: string, seed: number, moment: number): void {
  // Seed 6 starts over with the first sky. The remainders below use other divisors, so postcards
  // that share a sky still differ: seeds 0 and 6 have their light at 0.2 and 0.62 of the width.
  const sky = SKIES[seed % SKIES.length]!;
  const { width, height, unit: u } = d;
  // A share of the width from 0.2 to 0.79, which keeps the light away from both edges. As 37 and
  // 60 have no common factor, the first 60 seeds all get different places: seed 2 gives 74 % 60 =
  // 14 and so 0.34.
  const place = 0.2 + ((seed * 37) % 60) / 100;
  d.sky(...sky).stars(40, 0.4);
  // Comes before the disc with the same centre, because in SVG later shapes cover earlier ones.
  // The disc has a radius of 6 to 10 units; seed 7 gets 8.
  d.glow(width * place, height * 0.5, u * 40, '#fff3d6', 0.8);
  d.add(
    `<circle cx="${width * place}" cy="${height * 0.5}" r="${u * (6 + (seed % 5))}" fill="#fff8e7"/>`,
  );
  // The upper ridge goes first, so that the lower and darker one can cover its foot. The index
  // shifts the number of peaks, and the two never have the same count: seed 4 gives 8 and then 4.
  // Sharpness depends on the seed alone, so both ridges match; it holds for seeds 0, 3, 6 and so
  // on.
  [sky[0], '#0b1020'].forEach((color, index) =>
    d.hills({
      top: 0.68 + index * 0.14,
      rise: 0.08,
      color,
      peaks: 4 + ((seed + index) % 5),
      sharp: seed % 3 === 0,
    }),
  );
  // Only moment 0 carries the title. Any other moment ends here, with the same settings for sky,
  // light and land.
  if (moment) return;
  const words = title.split(' ');
  // Rounding up gives the first line the extra word: "The Quiet Piano" becomes "The Quiet" over
  // "Piano", and "Fox on Platform Nine" splits two and two. It counts words and not letters, so
  // the lines may differ in length.
  const half = Math.ceil(words.length / 2);
  // A title of one word would leave the second line empty; the filter below takes it out so that
  // no blank line is set.
  const lines = [words.slice(0, half).join(' '), words.slice(half).join(' ')];
  // The dark stroke is twice as wide as the light one, so with the light one over it 0.85 of dark
  // remains on either side as an outline.
  d.title(
    lines.filter(Boolean),
    { top: 0.08, height: 0.26, inset: 0.1 },
    {
      strokes: [
        { color: '#0b1020', width: 3.4 },
        { color: '#fff8e7', width: 1.7 },
      ],
    },
  );
}

/**
 * Ages start at 400 days and grow by one per entry. Downloads lie between 12 and 81, votes between
 * 3 and 14 for and 0 to 2 against: index 3 gets 87 % 70 + 12 = 29 downloads and votes of 12 and 0.
 * In the prologue a choice is also the name of its page, so "start" leads to one page per choice,
 * and these have a text but no further choices, which makes them ends. The postcard mark keeps
 * userRow from using one for a profile banner.
 */
export const postcards: readonly SampleGame[] = POSTCARDS.map(
  ([title, developer, genre, opening, ends], index) => ({
    title,
    developer,
    shortDescription: opening,
    description: `<p>${opening}</p><p>A game the size of a postcard: one minute, one decision, two ends.</p>`,
    genres: [genre],
    engine: 'Canvas',
    technologies: ['JavaScript'],
    teamSize: 1,
    storage: '1 MB',
    age: 400 + index,
    downloads: 12 + ((index * 29) % 70),
    votes: [3 + ((index * 7) % 12), index % 3],
    comments: [],
    prologue: {
      start: [opening, Object.fromEntries(Object.keys(ends).map((choice) => [choice, choice]))],
      ...Object.fromEntries(Object.entries(ends).map(([choice, text]) => [choice, [text]])),
    },
    isPostcard: true,
    // The seed is the position among the postcards, counted from 0, and not the id of the game,
    // which also counts the games before them.
    draw: (drawing, moment) => draw(drawing, title, index, moment),
  }),
);
