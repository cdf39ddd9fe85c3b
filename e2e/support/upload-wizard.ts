/*
 * Walks the upload wizard in a browser page. One helper goes from the pictures to the last step
 * and stops there; the other picks a build in that step and can be called again for another
 * platform. Both find file inputs by their position within a step, so a changed order of inputs in
 * the wizard has to be followed here.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { pictureFile } from '../../server/testing/forms.ts';

/** The platforms in the order of the last step. */
const PLATFORMS = ['windows', 'linux', 'html', 'mac'] as const;

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

/**
 * Positions count from zero. The inputs are read once, as soon as the step is there, so a position
 * without an input fails at the upload instead of being waited for.
 */
async function pick(page: Page, step: string, picker: number, ...files: string[]): Promise<void> {
  await page.waitForSelector(step);
  const pickers = await page.$$(`${step} input[type=file]`);
  await pickers[picker]!.uploadFile(...files);
}

/** Fills the upload wizard up to its last step; the pictures are kept in the folder. */
export async function describeGame(page: Page, folder: string, title: string): Promise<void> {
  const cover = join(folder, 'cover.png');
  const screenshots = ['flight.webp', 'landing.png'].map((name) => join(folder, name));
  await writeFile(cover, await pictureFile());
  await writeFile(screenshots[0]!, await pictureFile('webp'));
  await writeFile(screenshots[1]!, await pictureFile());

  await pick(page, 'app-upload-basic-step', 0, cover);
  await press(page, 'Confirm');
  await page.locator('#title').fill(title);
  await page.locator('#shortDescription').fill('It wants to go home');
  await page.locator('app-upload .chip ::-p-text(Pick a genre)').wait();
  await page.locator('app-upload label ::-p-text(Adventure)').click();
  await press(page, 'Next');

  await pick(page, 'app-upload-advanced-step', 0, ...screenshots);
  await page.locator('app-requirements-fields input[name=storage]').fill('1 MB');
  // The keyboard writes to whatever has the focus, so the click has to come before the typing.
  await page.locator('#description').click();
  await page.keyboard.type('All about the wind');
  await press(page, 'Next');
  await page.locator('app-upload label ::-p-text(Godot)').click();
  await press(page, 'Next');
  await press(page, 'Next');
}

/** Picks a build in the wizard's last step. Native ones start with "run.sh". */
export async function addBuild(
  page: Page,
  platform: (typeof PLATFORMS)[number],
  archive: string,
): Promise<void> {
  // The position in PLATFORMS is also that of the input: "html" comes third, so its archive goes
  // to input 2.
  await pick(page, 'app-upload-files-step', PLATFORMS.indexOf(platform), archive);
  await page.locator(`#${platform}Version`).fill('1.0');
  if (platform !== 'html') await page.locator(`#${platform}ExecutableName`).fill('run.sh');
}
