/*
 * Describes, for each platform, the controls and texts with which a developer hands in a build, so
 * that forms can loop over the platforms instead of repeating their fields. BUILDS holds the
 * descriptions in the order of the fields; TILES holds the same objects in the order of the
 * pickers, so a change to one entry shows in both.
 */
import { type LucideIcon, LucideTerminal } from '@ui-kit/icons';
import { LucideAppWindow, LucideCodeXml, LucideCommand } from '@ui-kit/icons/tool-icons';
import type { BuildPlatform } from '@kernel/ports/build-upload';

/**
 * The platforms that need the name of an executable. Leaving out html makes htmlExecutableName a
 * type error.
 */
type DesktopPlatform = Exclude<BuildPlatform, 'html'>;

/**
 * The type parameter limits which control a field may name, so a misspelt control fails to
 * compile.
 */
interface Field<Control extends string> {
  /**
   * Must match the name of the control in the form that uses it.
   */
  readonly control: Control;
  readonly label: string;
  readonly info: string;
  /** Says what to enter, and gives an example. */
  readonly hint: string;
}

/** What the developer gives for one platform. */
interface Build {
  /**
   * Written the same in each language, unlike the labels and hints.
   */
  readonly name: string;
  readonly icon: LucideIcon;
  /**
   * Built from the platform's name, as in linuxFile. The types check each key by itself, not that
   * all keys of one entry belong to the same platform: a Windows entry with macVersion would still
   * compile.
   */
  readonly file: `${BuildPlatform}File`;
  readonly select: string;
  /**
   * Required for each platform, whereas the executable is left out for HTML; code that reads the
   * executable has to allow for its absence.
   */
  readonly version: Field<`${BuildPlatform}Version`>;
  /** HTML builds always start with their index.html. */
  readonly executable?: Field<`${DesktopPlatform}ExecutableName`>;
}

/**
 * Shared by the three desktop entries, so the message is written once under its id.
 */
const executableInfo = $localize`:@@publishing.upload.executableInfo:This is the name of the file needed to open the game, this way the manifest.json file will be created and the app will be able to launch the game`;
/**
 * Linux and Mac share this hint. Windows has its own, because its example ends in .exe.
 */
const unixExecutable = $localize`:@@publishing.upload.unixExecutable:The filename of the file that opens the game (example: game.x86_64)`;

/** In the order in which their fields stand. */
export const BUILDS: readonly Build[] = [
  {
    name: 'Windows',
    icon: LucideAppWindow,
    file: 'windowsFile',
    select: $localize`:@@publishing.upload.windows.select:Select Windows file`,
    version: {
      control: 'windowsVersion',
      label: $localize`:@@publishing.upload.windows.version:Windows Version`,
      info: $localize`:@@publishing.upload.windows.versionInfo:This is the version of the windows game, required if windows game is present`,
      hint: $localize`:@@publishing.upload.windows.versionExample:Windows Game Version (example: 0.1.0)`,
    },
    executable: {
      control: 'windowsExecutableName',
      label: $localize`:@@publishing.upload.windows.executable:Windows game executable name`,
      info: executableInfo,
      hint: $localize`:@@publishing.upload.windows.executableExample:The filename of the file that opens the game (example: game.exe)`,
    },
  },
  {
    name: 'Linux',
    icon: LucideTerminal,
    file: 'linuxFile',
    select: $localize`:@@publishing.upload.linux.select:Select Linux file`,
    version: {
      control: 'linuxVersion',
      label: $localize`:@@publishing.upload.linux.version:Linux Version`,
      info: $localize`:@@publishing.upload.linux.versionInfo:This is the version of the Linux game, required if Linux game is present`,
      hint: $localize`:@@publishing.upload.linux.versionExample:Linux Game Version (example: 0.1.0)`,
    },
    executable: {
      control: 'linuxExecutableName',
      label: $localize`:@@publishing.upload.linux.executable:Linux game executable name`,
      info: executableInfo,
      hint: unixExecutable,
    },
  },
  {
    name: 'Mac',
    icon: LucideCommand,
    file: 'macFile',
    select: $localize`:@@publishing.upload.mac.select:Select Mac file`,
    version: {
      control: 'macVersion',
      label: $localize`:@@publishing.upload.mac.version:Mac Game Version`,
      info: $localize`:@@publishing.upload.mac.versionInfo:This is the version of the Mac game, required if Mac game is present`,
      hint: $localize`:@@publishing.upload.mac.versionExample:Mac Game Version (example: 0.1.0)`,
    },
    executable: {
      control: 'macExecutableName',
      label: $localize`:@@publishing.upload.mac.executable:Mac game executable name`,
      info: executableInfo,
      hint: unixExecutable,
    },
  },
  {
    name: 'HTML',
    icon: LucideCodeXml,
    file: 'htmlFile',
    select: $localize`:@@publishing.upload.html.select:Select HTML5 file`,
    version: {
      control: 'htmlVersion',
      label: $localize`:@@publishing.upload.html.version:HTML version`,
      info: $localize`:@@publishing.upload.html.versionInfo:This is the version of the HTML game, required if HTML game is present`,
      hint: $localize`:@@publishing.upload.html.versionExample:HTML Game Version (example: 0.1.0)`,
    },
  },
];

/**
 * Taken by position, so the names are right only while BUILDS keeps the order Windows, Linux, Mac,
 * HTML. The cast tells the type checker that there are four entries but checks neither number nor
 * order: if two entries changed places above, the tiles would change with them and no error would
 * show it.
 */
const [windows, linux, mac, html] = BUILDS as [Build, Build, Build, Build];

/** In the order in which their pickers stand. */
export const TILES: readonly Build[] = [windows, linux, html, mac];
