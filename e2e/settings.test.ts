/*
 * Works through the settings that need more than a text field: a picture that is cropped, a second
 * factor read from a QR code, and the deletion of an account. The pictures are made on the spot
 * and stored in a temporary folder. The second test is one chain, in which the secret scanned at
 * the start yields the codes for turning on the factor, signing in and deleting the account.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import jsQR from 'jsqr';
import { generateSync } from 'otplib';
import type { Page } from 'puppeteer-core';
import sharp from 'sharp';
import { passCodeTime } from '../server/testing/change-rows.ts';
import { Site } from './support/site.ts';

let site: Site;
let folder: string;
before(async () => {
  site = await Site.start();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-pictures-'));
});
after(async () => {
  await site.stop();
  await rm(folder, { recursive: true });
});

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();
const sees = (page: Page, text: string) => page.waitForSelector(`::-p-text(${text})`);

/** Types a code into its boxes, the first of which has this id. */
async function enterCode(page: Page, id: string, code: string): Promise<void> {
  // One click is enough: the page itself has to move the focus from box to box while the digits
  // are typed.
  await page.locator(`#${id}`).click();
  await page.keyboard.type(code);
}

/** What an authenticator app reads from the QR code on the page. */
async function scanSecret(page: Page): Promise<string> {
  const code = await page.waitForSelector('app-two-factor .qr-code img');
  // jsQR expects four bytes per pixel, so an alpha channel is added in case the screenshot has
  // none.
  const picture = sharp(await code!.screenshot()).ensureAlpha();
  const { data, info } = await picture.raw().toBuffer({ resolveWithObject: true });
  const found = jsQR.default(new Uint8ClampedArray(data), info.width, info.height);
  assert(found, 'the picture is no QR code');
  // The QR code holds a URL, with the secret among its query parameters.
  return new URL(found.data).searchParams.get('secret')!;
}

test('a user frames a new avatar, which the header shows at once', async () => {
  const page = await site.visit('/user-settings', { as: await site.register('Bea') });
  const file = join(folder, 'avatar.png');
  // The picture is deliberately wider than high, or the check for a square at the end would prove
  // nothing.
  await sharp({ create: { width: 600, height: 400, channels: 3, background: 'teal' } }).toFile(
    file,
  );

  // The wait for the file chooser has to begin before the click, otherwise the chooser could open
  // unnoticed.
  const pick = async () => {
    const [chooser] = await Promise.all([
      page.waitForFileChooser(),
      page.locator('label.avatar').click(),
    ]);
    await chooser.accept([file]);
    await page.waitForSelector('dialog[open] img[src^="data:"]');
  };
  // Picks the same file again after a cancel. A file input reports no change while its value stays
  // the same, so the page must have cleared it for the dialog to open twice.
  await pick();
  await press(page, 'Cancel');
  await pick();
  await press(page, 'Confirm');
  await page.locator('#biography').fill('I make small games.');
  await press(page, 'save');
  await sees(page, 'Profile updated!');

  const avatar = await page.waitForSelector('app-header img.avatar');
  // Without decode the picture might not be loaded yet, and both sizes would be 0, which are equal
  // too.
  const size = await avatar!.evaluate(async (image) => {
    await image.decode();
    return [image.naturalWidth, image.naturalHeight];
  });
  assert.equal(size[0], size[1]);
});

test('a user turns on the second factor, signs in with it, and deletes the account', async () => {
  const cleo = await site.register('Cleo');
  const page = await site.visit('/user-settings?options=advanced', { as: cleo });
  await press(page, 'Enable 2FA');
  const secret = await scanSecret(page);
  // A time-based code stays the same for a whole time step, but the test needs three of them in
  // quick succession. That is why passCodeTime runs before each one.
  const code = () => {
    passCodeTime(site.platform.settings);
    return generateSync({ secret });
  };
  // Typing goes to whatever has the focus, so the field must have received it by then.
  await page.waitForSelector('#enable-code:focus');
  await page.keyboard.type(code());
  await press(page, 'Confirm 2FA');
  await sees(page, '2FA Confirmed');

  // Waiting starts together with the click, so a fast navigation is not missed.
  await Promise.all([page.waitForNavigation(), press(page, 'Log out')]);
  await page.goto(site.address('/login'));
  await page.locator('#email').fill(cleo.email);
  await page.locator('#password').fill(cleo.password);
  await press(page, 'Login');
  await enterCode(page, 'code', code());
  await Promise.all([page.waitForNavigation(), press(page, 'Login')]);
  await sees(page, 'Cleo');

  await page.goto(site.address('/user-settings?options=advanced'));
  await press(page, 'Delete account');
  await page.locator('#deletion-password').fill(cleo.password);
  // Deleting takes both the password and a fresh code.
  await enterCode(page, 'deletion-code', code());
  await Promise.all([page.waitForNavigation(), press(page, 'Yes, delete account')]);
  await sees(page, 'Create account');
});
