import { cp, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startPlatform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';

/** Where a test run keeps its sample data; without it each platform draws its own. */
const SAMPLES = 'QUORVEL_TEST_SAMPLES';

/** Draws the sample data once for a whole run; `env` hands it to the run's processes. */
export async function drawSamples(env: NodeJS.ProcessEnv, folder: string): Promise<void> {
  await rm(folder, { recursive: true, force: true });
  const settings = { ...readSettings(env), data: folder };
  await (await startPlatform(settings, { log: () => undefined })).close();
  env[SAMPLES] = folder;
}

/** A data folder of a test's own, with the run's samples where there are any. */
export async function newDataFolder(): Promise<string> {
  const data = await mkdtemp(join(tmpdir(), 'quorvel-e2e-'));
  const samples = process.env[SAMPLES];
  if (samples) await cp(samples, data, { recursive: true });
  return data;
}
