import type { FastifyInstance } from 'fastify';
import { readdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Services } from './services.ts';

/**
 * One kind of thing the platform keeps or does: a file in `server/resources/`, named after it,
 * with its tables, its routes and its rules. Putting the file there is all it takes.
 */
export interface Resource {
  /**
   * SQL that makes its tables. Each step runs once in the life of a data folder: to change a
   * table that others already have, add a step behind the others. An edited one stops the start.
   */
  readonly schema?: readonly string[];
  routes?(app: FastifyInstance, services: Services): void;
  /** What has to be done from time to time, whether somebody looks or not. */
  chore?(services: Services): void | Promise<void>;
}

const folder = resolve(import.meta.dirname, '../resources');

/** Each under its path below the folder, without its ending. */
export async function loadResources(): Promise<ReadonlyMap<string, Resource>> {
  const names = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => name.replaceAll('\\', '/'))
    .filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .sort();
  const modules = await Promise.all(
    names.map(
      (name) => import(pathToFileURL(join(folder, name)).href) as Promise<{ default: Resource }>,
    ),
  );
  return new Map(
    modules.map((module, index) => [names[index]!.replace(/\.ts$/, ''), module.default]),
  );
}
