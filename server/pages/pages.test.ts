/*
 * Checks how pages are drawn, kept and left to the browser. Most tests ask a running platform over
 * HTTP, with a small script in place of the built application; two use `SitePages` or `PageDrawer`
 * directly. The script numbers the pages it draws, so the first test, which expects 1 to 3, has to
 * come before the others that draw.
 */
import assert from 'node:assert/strict';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { addJam } from '../testing/jams.ts';
import { TestPlatform } from '../testing/test-platform.ts';
import { PageDrawer } from './page-drawer.ts';
import { SitePages } from './site-pages.ts';

/** Stands for the built application: each address behaves as its name says. */
const APPLICATION = `
  let count = 0;
  export async function draw(path, { ask, fail, signal }) {
    const name = path.split('/')[2];
    if (name === 'broken') fail(new Error('Nobody is at home'));
    if (name === 'members') return { movedTo: '/en/login' };
    if (name === 'gone') return { movedTo: '/en/404' };
    if (name === 'endless') await new Promise((_, late) => signal.onabort = () => late(signal.reason));
    if (name === 'hanging') while (true);
    if (name === 'genres') return { html: (await ask('/api/genres')).text };
    if (name === 'heavy') {
      const { status } = await ask('/api/jams/long-text');
      if (status !== 200) fail(new Error('Answer ' + status));
    }
    if (name === 'styled') return { html: '<link rel="stylesheet" href="styles-A1b2C3d4.css">' };
    return { html: name + ' ' + ++count };
  }`;

const FONT = 'media/rubik-latin-wght-normal-A1b2C3d4.woff2';
/**
 * A replacement given as text would put the matched link where `$&` stands; the styles must come
 * out unchanged.
 */
const STYLES = `@font-face { src: url("./${FONT}") } a::after { content: '$&' }`;

let platform: TestPlatform;
before(async () => {
  platform = await TestPlatform.start();
  // 50,000 times seven characters are 350,000, above the 300,000 that an answer for a page may
  // have.
  addJam(platform, await platform.register(), { url: 'long-text', text: '<b></b>'.repeat(50_000) });
  const { site } = platform.settings;
  await mkdir(join(site, '../server'), { recursive: true });
  await mkdir(join(site, 'en'), { recursive: true });
  await writeFile(join(site, '../server/server.mjs'), APPLICATION);
  // The server falls back to this one, so `plain` tells that no drawn page came.
  await writeFile(join(site, 'en/index.csr.html'), 'plain');
  await writeFile(join(site, 'en/styles-A1b2C3d4.css'), STYLES);
});
after(() => platform[Symbol.asyncDispose]());

const get = async (path: string) => {
  const answer = await fetch(platform.settings.server + path, { headers: { accept: 'text/html' } });
  return [answer.status, await answer.text()];
};

/** A busy server leaves a page to the first browser that asks, and has it for the next one. */
async function getDrawn(path: string) {
  // Never ends for a page that is left to the browser each time.
  for (;;) {
    const answer = await get(path);
    if (answer[1] !== 'plain') return answer;
    await wait(50);
  }
}

test('pages are drawn once for all, until something changes', async () => {
  assert.deepEqual(await getDrawn('/en/home'), [200, 'home 1']);
  assert.deepEqual(await getDrawn('/en/home'), [200, 'home 1']);
  await platform.register();
  assert.deepEqual(await getDrawn('/en/home'), [200, 'home 2']);
  // The move takes no number: the script returns before it counts, and the page 404 is the third.
  assert.deepEqual(await getDrawn('/en/gone'), [404, '404 3']);
  assert.match(String((await getDrawn('/en/genres'))[1]), /"genres":\[/);
});

test('pages with millions of characters are not kept by the hundred', async () => {
  let count = 0;
  const pages = new SitePages(async () => ({ html: `${++count}`.padEnd(10_000_000) }));
  const read = async (path: string) => parseInt((await pages.get(path))!.html);
  for (let page = 1; page <= 10; page++) assert.equal(await read(`/en/${page}`), page);
  // Five pages of ten million fill the fifty million exactly, so 6 to 10 stay. The tenth comes as
  // it was kept, the first is drawn anew as number 11.
  assert.deepEqual([await read('/en/10'), await read('/en/1')], [10, 11]);
});

test('a page brings its styles along and announces their font', async () => {
  const [, page] = await getDrawn('/en/styled');
  assert.equal(
    page,
    `<link rel="preload" as="font" crossorigin href="${FONT}"><style>${STYLES}</style>`,
  );
});

test('the server goes on when an answer for a page breaks off', async () => {
  const log: string[] = [];
  const breakOff = () => Promise.reject(new Error('response destroyed before completion'));
  const drawer = new PageDrawer(platform.settings.site, (line) => log.push(line), breakOff);
  // The failed question becomes a 413 for the thread instead of a rejection that nobody catches.
  assert.equal(await drawer.draw('/en/heavy'), undefined);
  await drawer.close();
  assert.match(log.join(), /413/);
});

/** As the links in mails have one. */
const SECRET = '5ec4e7'.repeat(8);

for (const [name, reason] of [
  ['broken', /Nobody is at home/],
  ['members', undefined],
  ['endless', /timeout/],
  ['hanging', /hangs/],
  ['heavy', /413/],
] as const) {
  // A visitor gets `plain` after about a second, while the log has its line after three for
  // `endless` and six for `hanging`; 200 tries of 50 ms last ten.
  test(`the browser draws a page that is ${name}`, async () => {
    platform.log.length = 0;
    assert.deepEqual(await get(`/en/${name}/${SECRET}`), [200, 'plain']);
    const linesAbout = () => platform.log.filter((line) => line.includes(name));
    // The visitor has waited long enough before the reason is known.
    for (let tries = 0; reason && !linesAbout().length && tries < 200; tries++) await wait(50);
    const lines = linesAbout();
    assert.ok(!platform.log.join().includes(SECRET));
    // `members` leads to the login, which is no failure and leaves no line.
    assert.equal(lines.length, reason ? 1 : 0);
    if (reason) assert.match(lines[0]!, reason);
    // Drawn or plain, it has to come: the thread may just have been ended.
    assert.equal((await get(`/en/after-${name}`))[0], 200);
  });
}
