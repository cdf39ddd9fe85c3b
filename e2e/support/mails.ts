import { readFile, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { Site } from './site.ts';

/** The link in the latest mail to this address. */
export async function mailedLink(site: Site, to: string): Promise<string> {
  const outbox = join(site.platform.settings.data, 'outbox');
  const files = (await readdir(outbox)).filter((file) => file.endsWith('.eml')).sort();
  const mails = await Promise.all(files.map((file) => readFile(join(outbox, file), 'utf8')));
  const link = mails.findLast((mail) => mail.includes(`To: ${to}\n`))?.match(/^https?:.*$/m)?.[0];
  if (!link) throw new Error(`There is no mail with a link to ${to}`);
  return link;
}
