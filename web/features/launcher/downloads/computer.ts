/** Systems with native builds, by the first word of the browser's name for its platform. */
const VERSION_FIELDS: Readonly<Record<string, 'windowsVersion' | 'linuxVersion'>> = {
  Win32: 'windowsVersion',
  Linux: 'linuxVersion',
};

const platform = () => navigator.platform.split(' ', 1).join();

/** Whose native builds this computer gets; one that has none of its own gets those for Windows. */
export const computerSystem = () => (platform() === 'Linux' ? 'Linux' : 'Windows');

/** Where the version of this computer's native builds stands, in games as in the settings. */
export const versionField = () => VERSION_FIELDS[platform()];
