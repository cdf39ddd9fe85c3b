/*
 * Turns an error that stopped the start into text for the player in the chosen language. The kind
 * of error picks an entry of the text table, and its path or message fills the gap. The checks go
 * from the particular to the general, so an error that none of them knows still gets a text with
 * its own message.
 */
import { dirname } from 'node:path';
import { failureOf } from './downloads/failure.ts';
import { BrowserStartError } from './shell/browser-process.ts';
import type { Language } from './shell/launcher-pages.ts';

interface Texts {
  readonly browser: (path: string) => string;
  readonly noSpace: string;
  readonly noAccess: (folder: string) => string;
  readonly other: (reason: string) => string;
}

const TEXTS: Readonly<Record<Language, Texts>> = {
  en: {
    browser: (path) =>
      `The browser that shows the launcher does not start: ${path}. Install Chrome, Chromium or Edge anew.`,
    noSpace: 'There is no space left on the disk. Make some room and start the launcher again.',
    noAccess: (folder) =>
      `The launcher can't write to ${folder}. Make sure that you may change this folder.`,
    other: (reason) => `The launcher does not start. ${reason}`,
  },
  es: {
    browser: (path) =>
      `El navegador que muestra el launcher no se inicia: ${path}. Reinstala Chrome, Chromium o Edge.`,
    noSpace: 'No queda espacio en el disco. Libera espacio y vuelve a iniciar el launcher.',
    noAccess: (folder) =>
      `El launcher no puede escribir en ${folder}. Comprueba que puedes modificar esa carpeta.`,
    other: (reason) => `El launcher no se inicia. ${reason}`,
  },
};

/** Why there is no window, in words for the player. */
export function startFailure(error: unknown, language: Language): string {
  const texts = TEXTS[language];
  const { message, path } = error as NodeJS.ErrnoException;
  if (error instanceof BrowserStartError) return texts.browser(error.executable);
  if (failureOf(error) === 'no-space') return texts.noSpace;
  // The text names the folder around the failed path: for /data/settings.json it is /data. An
  // error without a path has no folder to name and falls through to the general text.
  if (failureOf(error) === 'no-access' && path) return texts.noAccess(dirname(path));
  return texts.other(message);
}
