import type { Settings } from './settings.ts';

export interface DemoAccount {
  readonly role: string;
  readonly email: string;
  readonly password: string;
}

/** A running platform server: site, REST API, sockets and bucket. */
export interface Platform {
  readonly settings: Settings;
  readonly demoAccounts: readonly DemoAccount[];
  close(): Promise<void>;
}

export async function startPlatform(settings: Settings): Promise<Platform> {
  throw new Error(`not built yet: ${settings.server}`);
}
