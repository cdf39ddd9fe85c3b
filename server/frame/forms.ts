import multipart from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { randomUUID } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { badRequest } from './errors.ts';
import { UploadedFile } from './fields.ts';
import { Queues } from './queues.ts';

declare module 'fastify' {
  interface FastifyContextConfig {
    readonly takesFiles?: boolean;
    /** Bytes that a whole request may have, in place of the usual limits. */
    readonly maxForm?: number;
  }
}

/** For the options of a route that expects files: `{ onRequest: signedIn, ...takesFiles }`. */
export const takesFiles = { config: { takesFiles: true } } as const;

const MEGABYTE = 1024 * 1024;

/** The same, for a route that expects whole builds of games. */
export const takesBuilds = {
  config: { takesFiles: true, maxForm: 20 * 1024 * MEGABYTE },
} as const;

/** Of a whole request: a game with its cover, ten screenshots and a long description fits. */
const MAX_FORM = 80 * MEGABYTE;
/** Of a single text. Unlike files, texts are kept in memory. */
const MAX_TEXT = 6 * MEGABYTE;
/** Of all texts together. */
const MAX_TEXTS = 2 * MAX_TEXT;

/** Of one account at the same time; what else it sends waits. */
const MOST_FORMS = 4;

const isForm = ({ headers }: FastifyRequest): boolean =>
  /^multipart\//i.test(headers['content-type'] ?? '');

/**
 * Reads forms with files, on the routes that take them only, and after the routes' guards. Files
 * wait in `folder` until the request is answered.
 */
export async function readForms(app: FastifyInstance, folder: string): Promise<void> {
  await app.register(multipart, {
    limits: { fileSize: 20 * MEGABYTE, files: 20, fieldSize: MAX_TEXT, fields: 100, parts: 120 },
  });

  // Pages without scripts send these; their texts count like those of any other request.
  app.addContentTypeParser<string>(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_request: FastifyRequest, body: string) => Object.fromEntries(new URLSearchParams(body)),
  );

  app.addHook('preParsing', async (request) => {
    if (!isForm(request)) return;
    const { takesFiles, maxForm = MAX_FORM } = request.routeOptions.config;
    if (!takesFiles) throw badRequest('No files are expected here');
    // The connection lets no more bytes through than are announced.
    const size = Number(request.headers['content-length']);
    if (!(size <= maxForm)) {
      throw badRequest({
        en: `All files together must be under ${maxForm / MEGABYTE} MB`,
        es: `Todos los archivos juntos deben pesar menos de ${maxForm / MEGABYTE} MB`,
      });
    }
  });

  const accounts = new Queues<number>(MOST_FORMS);

  app.addHook('preValidation', async (request, reply) => {
    if (!request.isMultipart()) return;
    // Builds are on their way for hours, and their senders have other work meanwhile.
    if (!request.routeOptions.config.maxForm) await accounts.join(request.account.id, reply);
    try {
      request.body = await readForm(request, folder);
    } catch (error) {
      // What is left of the form goes nowhere, so that the answer gets through.
      request.raw.unpipe();
      request.raw.resume();
      // The library's own errors about what it can't read carry no status.
      const isOurs = error instanceof Error && ('statusCode' in error || 'syscall' in error);
      throw isOurs ? error : badRequest('The form is not complete');
    }
  });
}

async function readForm(request: FastifyRequest, folder: string): Promise<object> {
  const values = new Map<string, unknown[]>();
  let textSize = 0;
  await mkdir(folder, { recursive: true });
  const { maxForm } = request.routeOptions.config;
  const limits = maxForm ? { limits: { fileSize: maxForm } } : {};
  for await (const part of request.parts(limits)) {
    let value: unknown;
    if (part.type === 'file') {
      const path = join(folder, randomUUID());
      // These are removed with the answer.
      (request.tmpUploads ??= []).push(path);
      await pipeline(part.file, createWriteStream(path));
      // A field in which nothing was chosen sends a file without a name.
      value = part.filename ? new UploadedFile(path, part.file.bytesRead) : '';
    } else {
      value = part.value;
      textSize += typeof value === 'string' ? value.length : 0;
      if (part.valueTruncated || textSize > MAX_TEXTS) {
        throw badRequest({ en: 'The texts are too long', es: 'Los textos son demasiado largos' });
      }
    }
    values.set(part.fieldname, [...(values.get(part.fieldname) ?? []), value]);
  }
  return Object.fromEntries(
    [...values].map(([name, all]) => [name, all.length > 1 ? all : all[0]]),
  );
}
