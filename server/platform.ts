import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { prepareFirstAdministrator, type WayIn } from './accounts/first-administrator.ts';
import { createBucket } from './bucket/bucket.ts';
import { Builds } from './bucket/builds.ts';
import { Database } from './data/database.ts';
import { lockFolder } from './data/folder-lock.ts';
import { removeLeftovers } from './data/leftovers.ts';
import { Outbox } from './data/outbox.ts';
import { Pictures } from './data/pictures.ts';
import { upgradeSchema } from './data/schema.ts';
import { Secrets } from './data/secrets.ts';
import { writeMedia } from './drawing/media.ts';
import { AddressWords } from './frame/address-words.ts';
import { createApplication } from './frame/application.ts';
import { startChores } from './frame/chores.ts';
import { consoleLog, type Log } from './frame/log.ts';
import { loadResources } from './frame/resource.ts';
import type { Services } from './frame/services.ts';
import { Sockets } from './frame/sockets.ts';
import { Tokens } from './frame/tokens.ts';
import type { DemoAccount } from './sample-data/people.ts';
import { addSampleData } from './sample-data/sample-data.ts';
import type { Settings } from './settings.ts';

/** A running platform server: site, REST API, sockets and bucket. */
export interface Platform {
  readonly settings: Settings;
  readonly demoAccounts: readonly DemoAccount[];
  /** Told once, by the start that has made the account. */
  readonly firstAdministrator: WayIn | undefined;
  close(): Promise<void>;
}

export interface PlatformOptions {
  readonly log?: Log;
  /** Whether a new data folder begins with games and people. */
  readonly hasSamples?: boolean;
  /** Whether one without them begins with an administrator. */
  readonly hasAdministrator?: boolean;
}

/** Milliseconds for the requests that are at work when the server ends. */
const LAST_ANSWERS = 3000;

const portOf = (origin: string): number => {
  const { port, protocol } = new URL(origin);
  return Number(port || (protocol === 'https:' ? 443 : 80));
};

export async function startPlatform(
  settings: Settings,
  { log = consoleLog, hasSamples = true, hasAdministrator = false }: PlatformOptions = {},
): Promise<Platform> {
  const storage = join(settings.data, 'storage');
  const secrets = new Secrets(settings.data);
  const folderLock = lockFolder(settings.data);
  mkdirSync(storage, { recursive: true });
  const database = new Database(join(settings.data, 'platform.db'));
  const services: Services = {
    settings,
    database,
    secrets,
    storage,
    log,
    pictures: new Pictures(storage),
    builds: new Builds(settings, secrets, storage),
    outbox: new Outbox(join(settings.data, 'outbox'), log),
    tokens: new Tokens(secrets),
    sockets: new Sockets(settings, log),
    addressWords: new AddressWords(),
  };
  const named = await loadResources();
  upgradeSchema(
    database,
    [...named].map(([name, { schema: steps = [] }]) => ({ name, steps })),
  );
  const resources = [...named.values()];

  await services.builds.recover();
  await removeLeftovers(database, storage);
  await writeMedia(storage);
  const demoAccounts = hasSamples ? await addSampleData(services) : [];
  const addAdministrator = hasAdministrator ? await prepareFirstAdministrator(database) : undefined;
  const application = await createApplication(services, resources);
  const bucket = await createBucket(services);
  let stopChores = (): void => undefined;
  const close = async () => {
    stopChores();
    // Also answers what has been asked already, but whoever goes on asking doesn't keep it running.
    await Promise.race([services.sockets.close(), setTimeout(LAST_ANSWERS, null, { ref: false })]);
    services.sockets.hangUp();
    await Promise.all([application.close(), bucket.close()]);
    database.close();
    folderLock.close();
  };
  const { host, serverPort, bucketPort } = settings;
  let firstAdministrator: WayIn | undefined;
  try {
    await bucket.listen({ host, port: bucketPort ?? portOf(settings.bucket) });
    await application.listen({ host, port: serverPort ?? portOf(settings.server) });
    // Last of all: a start that fails, as where a port is taken, tells nobody the password.
    firstAdministrator = addAdministrator?.();
  } catch (error) {
    await close();
    throw error;
  }
  stopChores = startChores(services, resources);
  return { settings, demoAccounts, firstAdministrator, close };
}
