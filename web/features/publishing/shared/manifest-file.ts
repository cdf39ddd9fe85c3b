/** What the launcher reads beside a native build to start the game. */
interface GameManifest {
  /** Name of the executable, which may lie in any folder of the build. */
  readonly path: string;
  readonly version: string;
}

export function manifestFile(executableName: string, version: string): File {
  const manifest: GameManifest = { path: executableName, version };
  return new File([JSON.stringify(manifest)], 'manifest.json', { type: 'application/json' });
}
