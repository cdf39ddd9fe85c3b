import { basename } from 'node:path/posix';
import type { Entry } from 'yauzl';
import { entriesOf, openArchive } from '../bucket/builds.ts';
import { badRequest } from '../frame/errors.ts';

/** What builds often bring along beside the game itself. */
const HELPER = /crash|setup|install|redist|helper/i;

const isExecutable = ({ externalFileAttributes }: Entry) =>
  ((externalFileAttributes >>> 16) & 0o111) !== 0;

const PROGRAMS: Readonly<Record<'windows' | 'linux', (entry: Entry) => boolean>> = {
  windows: ({ fileName }) => /\.(exe|bat|cmd)$/i.test(fileName),
  linux: (entry) =>
    !/(\/|\.so(\.\d+)*)$/.test(entry.fileName) &&
    (isExecutable(entry) || /\.(sh|x86|x86_64|appimage)$/i.test(entry.fileName)),
};

/**
 * Finds out what starts a build whose developer has not said it: the program nearest to the top,
 * and there the first one that doesn't look like a helper.
 */
export async function findProgram(
  archive: string,
  platform: keyof typeof PROGRAMS,
): Promise<string> {
  const zip = await openArchive(archive);
  const programs: string[] = [];
  try {
    for await (const entry of entriesOf(zip)) {
      if (PROGRAMS[platform](entry)) programs.push(entry.fileName);
    }
  } finally {
    zip.close();
  }
  const rank = (path: string) => path.split('/').length * 2 + Number(HELPER.test(basename(path)));
  const [program] = programs.sort((a, b) => rank(a) - rank(b) || a.localeCompare(b));
  if (!program) throw badRequest(`The archive holds no program for ${platform}`);
  return program;
}
