import { readFile, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { Site } from './site.ts';

/** The latest mail to this address; empty when there is none. */
export async function lastMail(site: Site, to: string): Promise<string> {
  const outbox = join(site.platform.settings.data, 'outbox');
  const files = (await readdir(outbox)).filter((file) => file.endsWith('.eml')).sort();
  const mails = await Promise.all(files.map((file) => readFile(join(outbox, file), 'utf8')));
  return mails.findLast((mail) => mail.includes(`To: ${to}\n`)) ?? '';
}

/** The link in that mail. */
export async function mailedLink(site: Site, to: string): Promise<string> {
  const link = (await lastMail(site, to)).match(/^https?:.*$/m)?.[0];
  if (!link) throw new Error(`There is no mail with a link to ${to}`);
  return link;
}
