/*
 * Assembles the game in a target folder: it draws the pictures, bundles the scripts, copies tables
 * and sounds, and then writes the files that describe the result. The order matters. The folders
 * come first, the project data needs what `drawSheets` returns, and the offline list is made last
 * because it is read from the finished folder.
 */
import { build } from 'esbuild';
import { cp, mkdir, readFile, readdir, writeFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import { drawSheets } from './art/sheets.ts';
import type { Project } from './project/project.ts';

const here = import.meta.dirname;
/** The page loads them in this order. */
const PAGE_SCRIPTS = ['dom', 'offline', 'runtime', 'start'];

const manifest = (title: string): object => ({
  name: title,
  short_name: title,
  start_url: 'index.html',
  display: 'fullscreen',
  orientation: 'any',
  icons: [
    ['icon-16', '16x16'],
    ['icon-32', '32x32'],
    ['icon-128', '128x128'],
    ['icon-256', '144x144'],
    ['icon-256', '256x256'],
  ].map(([file, sizes]) => ({ src: `images/${file}.png`, sizes, type: 'image/png' })),
});

/**
 * Each name becomes a self-contained script of its own, so a module imported by two of them is
 * included in both.
 */
function bundle(names: readonly string[], outdir: string): Promise<unknown> {
  return build({
    entryPoints: names.map((name) => join(here, 'page', `${name}.ts`)),
    outdir,
    bundle: true,
    format: 'iife',
    minify: true,
    target: 'es2022',
    logLevel: 'error',
  });
}

/** Builds the whole game into a folder. */
export async function buildMinigame(folder: string, title: string): Promise<void> {
  const at = (...path: string[]): string => join(folder, ...path);
  await Promise.all(['scripts', 'images'].map((name) => mkdir(at(name), { recursive: true })));
  // The scripts that make the sounds live in the same folder and must not be copied.
  const media = (await readdir(join(here, 'media'))).filter((name) => name.endsWith('.ogg'));
  // Only the first result is used, so `drawSheets` has to stay first. The worker goes into the
  // root, since a service worker by default controls only its own folder and those below.
  const [sheets] = await Promise.all([
    drawSheets(at('images')),
    bundle(PAGE_SCRIPTS, at('scripts')),
    bundle(['worker'], folder),
    cp(join(here, 'csv'), at('csv'), { recursive: true }),
    ...media.map((name) => cp(join(here, 'media', name), at('media', name))),
  ]);

  const names = media.map((name) => name.replace('.ogg', ''));
  // The underscore counts: `battle_night-shift` is music, while `battletext` remains a sound.
  const isMusic = (name: string): boolean => name.startsWith('battle_');
  const project: Project = {
    ...sheets,
    sounds: names.filter((name) => !isMusic(name)),
    music: names.find(isMusic) ?? '',
  };
  await writeFile(at('scripts/project.json'), JSON.stringify(project));
  await writeFile(at('appmanifest.json'), `\uFEFF${JSON.stringify(manifest(title), null, 2)}\n`);
  const page = await readFile(join(here, 'page/index.html'), 'utf8');
  await writeFile(at('index.html'), page.replace('%TITLE%', title));
  // The list that the worker keeps for days without a connection.
  const entries = await readdir(folder, { recursive: true, withFileTypes: true });
  // Paths are made relative with forward slashes, so that they work as addresses on Windows builds
  // too: `scripts\dom.js` becomes `scripts/dom.js`.
  const files = entries
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll('\\', '/'));
  await writeFile(at('scripts/offline.json'), JSON.stringify(files.sort()));
}
