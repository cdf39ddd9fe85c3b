import type { BuildPlatform } from '@kernel/ports/build-upload';

/** The order in which a game's builds are sent, one after the other. */
export const SENDING_ORDER: readonly BuildPlatform[] = ['windows', 'mac', 'linux', 'html'];
