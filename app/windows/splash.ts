import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Language } from '../shell/launcher-pages.ts';

const LOADING: Record<Language, string> = { en: 'Loading...', es: 'Cargando...' };

/** Covers a window until its page is ready. `pages` is the folder of the built pages. */
export function splash(pages: string, language: Language): string {
  // Within the markup it is there at once, also without a connection.
  const logo = readFileSync(join(pages, language, 'assets/logoblue.svg')).toString('base64');
  return `
<div class="splash">
<style>
  /* Until the first picture: browsers begin with a white one. */
  :root {
    overflow: hidden;
    background: #1a1a1a;
    color-scheme: dark;
  }
  /* Toasts would stand in front of it. */
  .splash ~ * {
    visibility: hidden;
  }
  .splash {
    position: fixed;
    inset: 0;
    z-index: 100000;
    display: flex;
    flex-direction: column;
    align-items: center;
    box-sizing: border-box;
    padding-top: min(175px, 35vh);
    border-bottom: 2px solid #2a2a2a;
    background: #1a1a1a;
  }
  .splash img {
    width: 180px;
    height: 150px;
    object-fit: contain;
  }
  .splash p {
    min-width: 260px;
    margin: 16px 0;
    padding: 0 12px;
    border-radius: 12px;
    background: #2a2a2a;
    color: #fff;
    font: 50px sans-serif;
    text-align: center;
    white-space: nowrap;
  }
</style>
  <img src="data:image/svg+xml;base64,${logo}" alt="" />
  <p>${LOADING[language]}</p>
</div>`;
}
