import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { WindowSize } from './native-shell.ts';

/**
 * How large windows are that were never open before, by the address that opens them. A dot in its
 * host would lead the browser to another entry.
 */
export type FirstWindows = Readonly<Record<string, WindowSize>>;

/** Nobody knows the screen before the first window: most have this one. */
const USUAL_SCREEN: WindowSize = { width: 1920, height: 1040 };

const DARK = 2;

interface Preferences {
  readonly browser?: {
    readonly app_window_placement?: Readonly<Record<string, unknown>>;
    readonly theme?: object;
  };
}

/** The browser remembers for each address how its window was closed, and keeps it on the screen. */
function placementOf(address: string, { width, height }: WindowSize): [string, object] {
  const { host, pathname } = new URL(address);
  const left = Math.round((USUAL_SCREEN.width - width) / 2);
  const top = Math.round((USUAL_SCREEN.height - height) / 2);
  const placement = {
    left,
    top,
    right: left + width,
    bottom: top + height,
    maximized: false,
    work_area_left: 0,
    work_area_top: 0,
    work_area_right: USUAL_SCREEN.width,
    work_area_bottom: USUAL_SCREEN.height,
  };
  return [`${host}_${pathname}`, placement];
}

function read(file: string): Preferences {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return {}; // There is none yet, or the browser would not understand it either.
  }
}

/** Sets what the browser knows no switch for. It must not be running. */
export function prepareProfile(profile: string, firstWindows: FirstWindows): void {
  const folder = join(profile, 'Default');
  const file = join(folder, 'Preferences');
  const preferences = read(file);
  const placements = Object.entries(firstWindows).map(([address, size]) =>
    placementOf(address, size),
  );
  const wanted = {
    ...preferences,
    // Else it would offer to keep the player's password and to translate, in bubbles of its own.
    credentials_enable_service: false,
    translate: { enabled: false },
    browser: {
      ...preferences.browser,
      theme: { ...preferences.browser?.theme, color_scheme: DARK, color_scheme2: DARK },
      app_window_placement: {
        ...Object.fromEntries(placements),
        ...preferences.browser?.app_window_placement,
      },
    },
  };
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, JSON.stringify(wanted));
}
