import { BUILDS } from '../shared/builds';

/** What the dialog calls the versions; the rest is as where a game is submitted. */
const VERSIONS = {
  windowsFile: {
    label: $localize`:@@publishing.update.windows.version:New Windows version`,
    hint: $localize`:@@publishing.update.windows.versionHint:windows game version`,
  },
  linuxFile: {
    label: $localize`:@@publishing.update.linux.version:New Linux version`,
    hint: $localize`:@@publishing.update.linux.versionHint:linux game version`,
  },
  macFile: {
    label: $localize`:@@publishing.update.mac.version:New Mac version`,
    hint: $localize`:@@publishing.update.mac.versionHint:mac game version`,
  },
  htmlFile: {
    label: $localize`:@@publishing.update.html.version:New HTML game version`,
    hint: $localize`:@@publishing.update.html.versionHint:html game version`,
  },
};

/** In the order of the pickers. */
export const UPDATED_BUILDS = BUILDS.map((build) => ({
  ...build,
  ...(build.file === 'htmlFile' && {
    select: $localize`:@@publishing.update.html.select:Select HTML game file`,
  }),
  version: { ...build.version, ...VERSIONS[build.file] },
  ...(build.file === 'macFile' && {
    executable: {
      ...build.executable!,
      hint: $localize`:@@publishing.update.mac.executableExample:The filename of the file that opens the game (example: game.executable)`,
    },
  }),
}));
