import { AppConstants } from '@kernel/environment/app-constants';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import type { Game } from '@kernel/records/game';

export interface Build {
  readonly platform: BuildPlatform;
  /** Where the bucket keeps it, once the game is published. */
  readonly address: string;
}

const PLATFORMS: readonly BuildPlatform[] = ['windows', 'mac', 'linux', 'html'];

/** Every build that the game has, whether or not players may download it. */
export function buildsOf(game: Game): Build[] {
  return PLATFORMS.flatMap((platform) => {
    const file = game[`${platform}File`];
    if (!file) return [];
    const folder = platform === 'html' ? `html/${game.id}` : `${game.id}/${platform}`;
    const address = `${AppConstants.BUCKET}/games/${folder}/${encodeURIComponent(file)}`;
    return [{ platform, address }];
  });
}
