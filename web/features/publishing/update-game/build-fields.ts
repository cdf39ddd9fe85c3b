/*
 * Describes for each platform which form controls hold its build, version and executable name, and
 * the texts that go with them. It is plain data, so code can loop over the platforms instead of
 * repeating itself for each. The types limit control names to known ones, which lets the compiler
 * catch a misspelt name.
 */
import type { BuildPlatform } from '@kernel/ports/build-upload';

/** The controls of one platform, and their texts. */
interface BuildFields {
  readonly platform: BuildPlatform;
  /**
   * Spelt out because the platform is capitalised here, unlike in the version names.
   */
  readonly file: 'fileWindows' | 'fileLinux' | 'fileMac' | 'fileHtml';
  readonly select: string;
  /**
   * Derived from the platform: 'mac' gives 'macVersion'. The type accepts the name of any platform
   * in any entry, so keeping an entry's names in step with its `platform` is up to whoever edits
   * the list.
   */
  readonly version: `${BuildPlatform}Version`;
  readonly versionLabel: string;
  readonly versionHint: string;
  /** HTML builds always start with their index.html. */
  readonly executable?: {
    /**
     * `Exclude` takes 'html' out, so 'htmlExecutableName' does not compile.
     */
    readonly name: `${Exclude<BuildPlatform, 'html'>}ExecutableName`;
    readonly label: string;
    readonly hint: string;
  };
}

/**
 * Linux stands before mac here, while `SENDING_ORDER` has mac first, so neither list can replace
 * the other. The html entry has no `executable`, and readers must check for that before using its
 * name or texts. A new platform needs an entry here and its file control added to the union in
 * `BuildFields`. The texts are looked up once, when the module loads.
 */
export const BUILD_FIELDS: readonly BuildFields[] = [
  {
    platform: 'windows',
    file: 'fileWindows',
    select: $localize`:@@publishing.update.windows.select:Select Windows file`,
    version: 'windowsVersion',
    versionLabel: $localize`:@@publishing.update.windows.version:New Windows version`,
    versionHint: $localize`:@@publishing.update.windows.versionHint:windows game version`,
    executable: {
      name: 'windowsExecutableName',
      label: $localize`:@@publishing.update.windows.executable:Windows game executable name`,
      hint: $localize`:@@publishing.update.windows.executableHint:The filename of the file that opens the game (example: game.exe)`,
    },
  },
  {
    platform: 'linux',
    file: 'fileLinux',
    select: $localize`:@@publishing.update.linux.select:Select Linux file`,
    version: 'linuxVersion',
    versionLabel: $localize`:@@publishing.update.linux.version:New Linux version`,
    versionHint: $localize`:@@publishing.update.linux.versionHint:linux game version`,
    executable: {
      name: 'linuxExecutableName',
      label: $localize`:@@publishing.update.linux.executable:Linux game executable name`,
      hint: $localize`:@@publishing.update.linux.executableHint:The filename of the file that opens the game (example: game.x86_64)`,
    },
  },
  {
    platform: 'mac',
    file: 'fileMac',
    select: $localize`:@@publishing.update.mac.select:Select Mac file`,
    version: 'macVersion',
    versionLabel: $localize`:@@publishing.update.mac.version:New Mac version`,
    versionHint: $localize`:@@publishing.update.mac.versionHint:mac game version`,
    executable: {
      name: 'macExecutableName',
      label: $localize`:@@publishing.update.mac.executable:Mac game executable name`,
      hint: $localize`:@@publishing.update.mac.executableHint:The filename of the file that opens the game (example: game.executable)`,
    },
  },
  {
    platform: 'html',
    file: 'fileHtml',
    select: $localize`:@@publishing.update.html.select:Select HTML game file`,
    version: 'htmlVersion',
    versionLabel: $localize`:@@publishing.update.html.version:New HTML game version`,
    versionHint: $localize`:@@publishing.update.html.versionHint:html game version`,
  },
];
