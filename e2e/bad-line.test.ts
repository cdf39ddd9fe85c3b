/*
 * Sends builds, saves changes and opens pages over a line that the tests can slow down, break or
 * rob of its answers, and checks that people can carry on without anything being done twice. One
 * site, one line and a temporary folder with builds and a picture serve all the tests. Only the
 * line is put right after each test; what the site has stored stays, so a test that counts
 * compares with what it found at its start.
 */
import assert from 'node:assert/strict';
import { randomBytes } from 'node:crypto';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, afterEach, before, test } from 'node:test';
import { setTimeout } from 'node:timers/promises';
import type { HTTPRequest, Page } from 'puppeteer-core';
import { pictureFile } from '../server/testing/forms.ts';
import { zipOf } from '../server/testing/games.ts';
import { selectGame } from './support/own-games.ts';
import { type Account, Site } from './support/site.ts';
import { SlowLine } from './support/slow-line.ts';
import { addBuild, describeGame } from './support/upload-wizard.ts';

const MEGABYTE = 1_000_000;

let site: Site;
let line: SlowLine;
let folder: string;
let developer: Account;
let smallBuild: string;
let smallPage: string;
let largeBuild: string;
let picture: string;
before(async () => {
  site = await Site.start();
  line = await SlowLine.open();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-bad-line-'));
  developer = await site.demoAccount('developer');
  smallBuild = join(folder, 'small.zip');
  smallPage = join(folder, 'page.zip');
  largeBuild = join(folder, 'large.zip');
  picture = join(folder, 'picture.png');
  await writeFile(picture, await pictureFile());
  await writeFile(smallBuild, await zipOf({ 'run.sh': 'echo play' }));
  await writeFile(smallPage, await zipOf({ 'index.html': '<h1>Late</h1>' }));
  // Random bytes can't be compressed, so the archive stays at about 25 MB. At 10 MB a second it
  // takes some 2.5 seconds, which leaves time to break the line halfway; a build of plain text
  // would be through at once.
  const game = { 'index.html': '<h1>The new one</h1>', data: randomBytes(25 * MEGABYTE) };
  await writeFile(largeBuild, await zipOf(game));
});
// This runs after a failed test too, so that a line left broken or slow doesn't make the next one
// fail as well.
afterEach(() => {
  line.bytesPerSecond = Infinity;
  line.losesAnswers = false;
  line.mend();
});
after(async () => {
  await site.stop();
  line.close();
  await rm(folder, { recursive: true, force: true });
});

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();
const sees = (page: Page, text: string) => page.locator(`::-p-text(${text})`).wait();

/** Slows the line down, and breaks it once part of a build has been sent. */
async function breakInTheMiddle(page: Page): Promise<void> {
  // Without a progress bar the value counts as 0, so the wait goes on until the upload has begun.
  // Above 20 something has surely been sent, and below 100 something is still to come.
  await page.waitForFunction(() => {
    const sent = document.querySelector('progress')?.value ?? 0;
    return sent > 20 && sent < 100;
  });
  line.break();
}

test('a new game is created once, and only the build that a broken line has stopped is sent again', async () => {
  const page = await site.visit('/upload', { as: developer, line });
  await describeGame(page, folder, 'Kite');
  await addBuild(page, 'linux', smallBuild);
  await addBuild(page, 'html', largeBuild);
  const started: string[] = [];
  page.on('request', (request) => {
    // Takes the end of the address and replaces the game's number, which the test can't know:
    // "pending-games/12/init-upload" is noted as "N/init-upload". Requests other than POST are
    // left out.
    const operation = request.url().match(/pending-games\/(create|.*init-upload)$/)?.[1];
    if (operation && request.method() === 'POST') started.push(operation.replace(/^\d+/, 'N'));
  });
  line.bytesPerSecond = 10 * MEGABYTE;
  await press(page, 'SEND');
  await sees(page, 'Sending the HTML build');
  await breakInTheMiddle(page);
  await sees(page, 'Your game has been created, but its HTML build could not be sent.');
  // The line is still broken, so this try must fail. The message on the page is the same as before
  // and would prove nothing by itself; the failed request shows that the button did try again. The
  // listener has to be there before the press, or the failure could pass unheard.
  const failure = new Promise((failed) => page.once('requestfailed', failed));
  await press(page, 'Try again');
  await failure;
  await sees(page, 'Your game has been created, but its HTML build could not be sent.');

  line.mend();
  line.bytesPerSecond = Infinity;
  await press(page, 'Try again');
  await page.locator('app-game-details ::-p-text(waiting to be approved)').wait();
  // One creation and two beginnings for two builds: neither press of "Try again" has added to the
  // list.
  assert.deepEqual(started, ['create', 'N/init-upload', 'N/init-upload']);
});

test('a build that a broken line has stopped follows on the page of the game, from a phone', async () => {
  const page = await site.visit('/upload', { as: developer, line, width: 390 });
  await describeGame(page, folder, 'Kestrel');
  await addBuild(page, 'html', largeBuild);
  line.bytesPerSecond = 10 * MEGABYTE;
  await press(page, 'SEND');
  await breakInTheMiddle(page);
  await sees(page, "The game can't be approved before all its builds are there.");
  assert.match(page.url(), /\/games\/\d+\?isPendingGame=true$/, 'a reload leads there, too');
  line.mend();
  line.bytesPerSecond = Infinity;
  await page.locator('::-p-text(Add it later)').click();
  await sees(page, 'Still missing');

  // The answer to the last step gets lost.
  const sent: string[] = [];
  // From here on a request waits until the handler lets it continue, so the answer's fate is
  // settled before the request leaves.
  await page.setRequestInterception(true);
  page.on('request', (request) => {
    // The last part of the path names the step, such as "complete-upload", or "0" for a piece of
    // the build.
    const operation = /[\w-]+$/.exec(new URL(request.url()).pathname)?.[0] ?? '';
    if (operation && ['POST', 'PUT'].includes(request.method())) sent.push(operation);
    // As long as the last step noted is the update itself, answers get lost, unless the second try
    // has begun. The request still reaches the server, so the update is made and only the page
    // doesn't hear of it.
    if (sent.at(-1) === 'update-pending-game-version') line.losesAnswers = !sent.includes('again');
    void request.continue();
  });
  await press(page, 'Update builds');
  const dialog = 'qg-update-game-dialog';
  const picker = await page.waitForSelector(`${dialog} li:nth-child(4) input`);
  await picker!.uploadFile(smallPage);
  await press(page, 'Upload');
  await sees(page, 'Something went wrong');
  // This mark divates the two tries in the list and also keeps the handler from losing the second
  // answer, so it must be there before the button is pressed.
  sent.push('again');
  line.losesAnswers = false;
  await press(page, 'Upload');
  await sees(page, 'Game updated successfully');
  // The second try repeats only the step whose answer was lost. The build itself, small enough to
  // go as the single piece "0", isn't sent again.
  assert.deepEqual(sent, [
    'init-upload',
    '0',
    'complete-upload',
    'update-pending-game-version',
    'again',
    'update-pending-game-version',
  ]);
  await page.waitForFunction(() => !document.body.textContent.includes('Still missing'));
  assert.deepEqual(await page.$$(`${dialog} a`), [], 'another game has the same number');
});

test('players can play a game throughout its update, and its developer leaves none by mistake', async () => {
  const { server, bucket } = site.platform.settings;
  const answer = await fetch(`${server}/api/games/comet-courier`);
  const { game } = (await answer.json()) as { game: { id: number } };
  const played = new Set<string>();
  let isWatching = true;
  // Asks for the game's page over and over, beside the upload and not over the slow line, as a
  // player would.
  const watching = (async () => {
    while (isWatching) {
      const build = await fetch(`${bucket}/games/html/${game.id}/data/index.html`);
      const html = await build.text();
      // Notes "<canvas" for the old build and "The new one" for its successor. Whatever else comes
      // is noted with its status and text, so even one error between the two builds makes the
      // comparisons below fail.
      played.add(/<canvas|The new one/.exec(html)?.[0] ?? `${build.status} ${html}`);
    }
  })();

  const page = await site.visit('/uploaded-games', { as: developer, line });
  await selectGame(page, 'Comet Courier');
  await press(page, 'Upload new version');
  const picker = await page.waitForSelector('qg-update-game-dialog li:nth-child(4) input');
  await picker!.uploadFile(largeBuild);
  await page.locator('#update-htmlVersion').fill('2.0');
  line.bytesPerSecond = 10 * MEGABYTE;
  await press(page, 'Upload');
  await breakInTheMiddle(page);
  await sees(page, 'Upload failed');
  // The half-sent build must not have replaced anything.
  assert.deepEqual([...played], ['<canvas']);

  // Only the break is mended. The line stays at 10 MB a second, so the upload is still under way
  // when the developer tries to leave.
  line.mend();
  await press(page, 'Upload');
  // The listener comes before the click, because an open dialog holds up the page until it is
  // answered. Dismissing it means staying, and so the upload can finish.
  const question = new Promise<string>((asked) =>
    page.once('dialog', async (dialog) => {
      await dialog.dismiss();
      asked(dialog.message());
    }),
  );
  // The upload goes on behind the closed dialog.
  await page.keyboard.press('Escape');
  await page.locator('app-header a[href$="/home"]').click();
  assert.match(await question, /still on their way/);
  await sees(page, 'Game updated successfully');
  isWatching = false;
  // Waits for the last round of the loop, which also brings to light an error thrown in it.
  await watching;
  // A set keeps the order in which its values were first added, so this checks the order of the
  // builds as well.
  assert.deepEqual([...played], ['<canvas', 'The new one']);
});

test('a screenshot is there once, though its developer heard nothing and saved again with more', async () => {
  // Asks the server directly, past the page and the line, for the number of screenshots and the
  // size of the team.
  const stored = async () => {
    const answer = await fetch(`${site.platform.settings.server}/api/games/comet-courier`);
    const { game } = (await answer.json()) as { game: { images: string[]; teamSize: number } };
    return [game.images.length, game.teamSize];
  };
  const [images] = await stored();
  const page = await site.visit('/uploaded-games', { as: developer, line });
  await selectGame(page, 'Comet Courier');
  const picker = await page.waitForSelector('app-edit-screenshots input');
  await picker!.uploadFile(picture);
  // The first save arrives, but its answer doesn't, so the page reports a failure although the
  // screenshot is stored.
  line.losesAnswers = true;
  await press(page, 'Save changes');
  await sees(page, 'Something went wrong');
  line.losesAnswers = false;
  await page.locator('#game-team').fill('7');
  await press(page, 'Save changes');
  await sees(page, 'Updated correctly');
  // If there were 3 screenshots before, there must be 4 now, not 5, while the new team size from
  // the second save counts.
  assert.deepEqual(await stored(), [images! + 1, 7]);
});

test('a link whose page stays away says so, and leads on once the page can be had', async () => {
  const page = await site.visit('/home', { line });
  const follow = () => page.locator('app-menu a[href$="/launcher"]').click();
  line.break();
  await follow();
  await sees(page, 'This page could not be loaded');
  line.mend();
  await follow();
  await page.waitForFunction(() => location.pathname.endsWith('/launcher'));

  // The site has been renewed: what it consisted of is no more.
  await page.setRequestInterception(true);
  // While this is true, scripts are answered with 404, as if their files were gone. Loading a
  // whole page anew ends that, so the flag also tells whether the browser has done so.
  let isRenewed = true;
  let search: HTTPRequest | undefined;
  page.on('request', (request) => {
    if (request.isNavigationRequest()) isRenewed = false;
    const isGone = isRenewed && request.resourceType() === 'script';
    // The first HEAD request is held back, neither continued nor answered, until the visitor has
    // gone elsewhere. Later ones pass.
    if (request.method() === 'HEAD' && !search) search = request;
    else void (isGone ? request.respond({ status: 404 }) : request.continue());
  });
  const jams = page.locator('app-menu a[href$="/jams"]');
  await jams.click();
  while (!search) await setTimeout(50);
  await page.locator('app-menu a[href$="/home"]').click();
  await page.waitForFunction(() => location.pathname.endsWith('/home'));
  // Only now does the held request get its answer, which comes too late to lead the visitor away
  // from the home page.
  await search.continue();
  await page.waitForNetworkIdle();
  assert.equal(isRenewed, true, 'whoever has gone elsewhere meanwhile stays there');

  await jams.click();
  await page.locator('app-jam-card').wait();
  // This time nobody left, so the page was loaded anew and its scripts could be had again.
  assert.equal(isRenewed, false);
});

const jamCard = (page: Page, name: string) => page.locator(`app-jam-card a ::-p-text(${name})`);
const openJam = (page: Page, name: string) => jamCard(page, name).click();
const seesJam = (page: Page, name: string) => page.locator(`h1 ::-p-text(${name})`).wait();

test('a jam that a broken line has withheld is there after another try', async () => {
  const page = await site.visit('/jams', { line });
  // Opening another jam first fetches the page's own code, so that the break below withholds only
  // the data of the jam.
  await openJam(page, 'Rainy Window Jam');
  await seesJam(page, 'Rainy Window Jam');
  await page.goBack();
  await jamCard(page, 'One Button Jam').wait();
  line.break();
  await openJam(page, 'One Button Jam');
  await sees(page, 'This jam could not be loaded.');
  line.mend();
  await press(page, 'Try again');
  await seesJam(page, 'One Button Jam');
});

test('players join and vote in the jam they see, whatever arrives late of the one they left', async () => {
  const page = await site.visit('/jams', { as: await site.demoAccount('player'), line });
  const answerAbout = (jam: string) =>
    page.waitForResponse((response) => response.url().endsWith(`/api/jams/${jam}`));
  // Gives the path of the next request that ends this way. It has to be called before the press
  // that sends the request, and awaited after it.
  const sentTo = async (operation: string) => {
    const request = await page.waitForRequest((request) => request.url().endsWith(operation));
    return new URL(request.url()).pathname;
  };

  /** Leaves the first jam before it is there. */
  async function changeJams(left: [name: string, jam: string], shown: string): Promise<void> {
    const asked = sentTo(`/api/jams/${left[1]}`);
    const lateAnswer = answerAbout(left[1]);
    // At 1000 bytes a second the answer about the first jam is still on its way when the player
    // goes back. The request must have left before the speed is restored, hence the wait for it.
    line.bytesPerSecond = 1000;
    await openJam(page, left[0]);
    await asked;
    line.bytesPerSecond = Infinity;
    await page.goBack();
    await openJam(page, shown);
    await seesJam(page, shown);
    // Reading the text waits for the whole late answer. Only then does a second look show that it
    // hasn't replaced the jam on the page.
    await (await lateAnswer).text();
    await seesJam(page, shown);
  }

  // The page itself is there already.
  await openJam(page, 'Lighthouse Jam 2');
  await seesJam(page, 'Lighthouse Jam 2');
  await page.goBack();
  await changeJams(['One Button Jam', 'one-button-jam'], 'Rainy Window Jam');
  const vote = sentTo('/vote-game');
  await page.locator('::-p-aria([name="Vote now"])').click();
  await page.locator('qg-star-rating .area').click();
  await press(page, 'Confirm vote');
  await sees(page, 'Game voted!');
  // The number 2 belongs to Rainy Window Jam, the one in sight; a vote for the jam left behind
  // would go to 3.
  assert.equal(await vote, '/api/jams/2/vote-game');

  await page.locator('app-menu a[href$="/jams"]').click();
  // It is known already, and asked for by its number.
  await changeJams(['Rainy Window Jam', '2'], 'One Button Jam');
  const joining = sentTo('/join');
  await press(page, 'Join');
  await sees(page, 'You joined the jam');
  // The same the other way round: the jam left is number 2, and joining must go to 3.
  assert.equal(await joining, '/api/jams/3/join');
});
