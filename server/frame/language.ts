import type { FastifyRequest } from 'fastify';

export const LANGUAGES = ['en', 'es'] as const;
export type Language = (typeof LANGUAGES)[number];

const ours = (name: string | undefined): Language | undefined =>
  LANGUAGES.find((language) => language === name);

/** The language of the page that asks; else the one that the browser prefers among ours. */
export function languageOf({ headers }: FastifyRequest): Language {
  const page = URL.parse(headers.referer ?? '')?.pathname.split('/')[1];
  const wanted = (headers['accept-language'] ?? '')
    .split(',')
    .map((entry) => {
      const [tag = '', quality] = entry.trim().split(/;\s*q=/);
      return { name: tag.slice(0, 2).toLowerCase(), quality: Number(quality ?? 1) };
    })
    .sort((a, b) => b.quality - a.quality);
  return ours(page) ?? wanted.map(({ name }) => ours(name)).find(Boolean) ?? 'en';
}
