/*
 * Fetches the project's description, then its images and the attack scripts side by side, and
 * hands all of it over as one object. The description has to come first because it names the
 * images. A single file that fails makes the whole load fail.
 */
import type { Dom, Files } from '../page/parts.ts';
import type { Project } from '../project/project.ts';
import { ATTACKS } from '../rules/attacks.ts';
import { parseScript, type Script } from '../rules/script.ts';
import { Pictures } from './pictures.ts';

export interface Assets {
  readonly project: Project;
  readonly pictures: Pictures;
  /** The shipped attacks, in the order of a fight. */
  readonly scripts: readonly Script[];
}

export async function openImage(dom: Dom, files: Files, name: string): Promise<HTMLImageElement> {
  return dom.image(await (await files.open(`images/${name}`)).blob());
}

/** Everything that the game needs before it can show its menu. */
export async function loadAssets(dom: Dom, files: Files): Promise<Assets> {
  const project: Project = await (await files.open('scripts/project.json')).json();
  const sheets = [...Object.values(project.kinds), ...Object.values(project.fonts)];
  // Results keep the order of what was asked for, whichever file arrives first, so a script has
  // the same index as its attack.
  const [images, scripts] = await Promise.all([
    Promise.all(
      sheets.map(async ({ image }) => [image, await openImage(dom, files, image)] as const),
    ),
    Promise.all(
      ATTACKS.map(async ({ file }) =>
        parseScript(file, await (await files.open(`csv/${file}`)).text()),
      ),
    ),
  ]);
  return { project, scripts, pictures: new Pictures(project, new Map(images)) };
}
