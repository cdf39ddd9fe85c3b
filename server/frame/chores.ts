import type { Resource } from './resource.ts';
import type { Services } from './services.ts';

const MINUTE = 60_000;

/** Does the resources' chores once now and then every minute, until it is told to stop. */
export function startChores(services: Services, resources: readonly Resource[]): () => void {
  const isBusy = new Set<Resource>();
  // Nobody waits for a chore: on a full disk, its failure would end the server.
  const attempt = async (chore: () => unknown): Promise<void> => {
    try {
      await chore();
    } catch (error) {
      services.log(`A chore failed: ${error instanceof Error ? error.stack : error}`);
    }
  };
  const work = async (resource: Resource): Promise<void> => {
    if (isBusy.has(resource)) return;
    isBusy.add(resource);
    await attempt(() => resource.chore?.(services));
    isBusy.delete(resource);
  };
  const workAll = () => {
    void attempt(() => services.database.optimize());
    resources.forEach((resource) => void work(resource));
  };
  workAll();
  const timer = setInterval(workAll, MINUTE);
  return () => clearInterval(timer);
}
