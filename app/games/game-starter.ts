import { spawn, type ChildProcess, type SpawnOptions } from 'node:child_process';
import { once } from 'node:events';
import { chmod, readFile, readdir, realpath, stat, writeFile } from 'node:fs/promises';
import { basename, dirname, join, relative, sep } from 'node:path';
import { fileAt, isInside } from './game-folders.ts';

/** What a native build says of itself. */
export interface GameManifest {
  /** The executable, as its developer named it: a file name, or a way to it. */
  readonly path: string;
  readonly version?: string;
}

export async function readManifest(folder: string): Promise<GameManifest> {
  return JSON.parse(await readFile(join(folder, 'manifest.json'), 'utf8'));
}

/** Puts its manifest into a new build. */
export async function addManifest(folder: string, manifest: string): Promise<void> {
  await writeFile(join(folder, 'manifest.json'), await withWay(folder, manifest));
}

/**
 * The manifest with the way to the program. Files of earlier builds stay beside those of the new
 * one, and may have the program's name.
 */
async function withWay(folder: string, manifest: string): Promise<string> {
  try {
    const content = JSON.parse(manifest) as GameManifest;
    const program = await findProgram(folder, content.path);
    return program ? JSON.stringify({ ...content, path: relative(folder, program) }) : manifest;
  } catch {
    return manifest;
  }
}

/** The names of the folders, not of links, that lead to a build's program, and its own at the end. */
export async function wayToProgram(build: string): Promise<string[] | undefined> {
  try {
    const program = await findProgram(build, (await readManifest(build)).path);
    if (!program) return undefined;
    const [top, folder] = [await realpath(build), await realpath(dirname(program))];
    // Links of a build may lead to a folder elsewhere in which the player keeps a link to the program.
    if (!isInside(top, folder)) return undefined;
    return [...relative(top, folder).split(sep).filter(Boolean), basename(program)];
  } catch {
    return undefined;
  }
}

/** Starts the game in this folder and leaves it to itself. Fails where there is none that runs. */
export async function startGame(folder: string): Promise<void> {
  const { path } = await readManifest(folder);
  const executable = await findProgram(folder, path);
  if (!executable) throw new Error(`Executable not found: ${path}`);
  await allowToRun(executable);
  // Many games look for their files, and keep their saves, where they were started.
  const options: SpawnOptions = { cwd: dirname(executable), detached: true, stdio: 'ignore' };
  const isBatch = process.platform === 'win32' && /\.(bat|cmd)$/i.test(executable);
  const game = isBatch ? spawnBatch(executable, options) : spawn(executable, options);
  game.on('exit', (code, signal) => console.log(`${basename(path)} has ended:`, code ?? signal));
  game.unref();
  await once(game, 'spawn');
}

/** Node.js starts these only through a shell. No file's name can change the command, as it isn't in it. */
function spawnBatch(file: string, options: SpawnOptions): ChildProcess {
  const env = { ...process.env, QUORVEL_GAME: file };
  return spawn('"%QUORVEL_GAME%"', { ...options, env, shell: true });
}

/** Archives made on Windows don't know what can be executed. */
async function allowToRun(executable: string): Promise<void> {
  const { mode } = await stat(executable);
  if (process.platform !== 'win32' && !(mode & 0o100)) await chmod(executable, mode | 0o100);
}

/** Developers may have typed backslashes between folders; Macs take accents apart. */
async function findProgram(folder: string, path: string): Promise<string | undefined> {
  const way = path.replaceAll('\\', '/');
  return (await fileAt(folder, way)) ?? findFile(folder, basename(way).normalize());
}

/** Depth first, in the order of the folders' lists. The program may be a link to another file. */
async function findFile(folder: string, name: string): Promise<string | undefined> {
  for (const entry of await readdir(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.name.normalize() === name && (await stat(path).catch(() => undefined))?.isFile())
      return path;
    // In ".installed" the next build waits, in ".replaced" an earlier one.
    const isOwn = entry.isDirectory() && !/^\.(install|replaced)/.test(entry.name);
    const found = isOwn ? await findFile(path, name) : undefined;
    if (found) return found;
  }
  return undefined;
}
