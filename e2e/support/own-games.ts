import type { Page } from 'puppeteer-core';

/** On the page of a developer's games, which begins with another one. */
export async function selectGame(page: Page, title: string): Promise<void> {
  await page.locator(`app-approved-games ::-p-aria([name="${title} cover"])`).click();
  await page.waitForFunction(
    (title) => document.querySelector<HTMLInputElement>('#game-title')?.value === title,
    {},
    title,
  );
}
