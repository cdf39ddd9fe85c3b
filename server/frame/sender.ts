import type { FastifyRequest } from 'fastify';

/**
 * Whom limits are for. A connection has whole blocks of the newer, long addresses, mostly 256 of
 * them; only the beginning, of 56 bits, is one's own. Who has hung up at once has no address.
 */
export function senderOf({ ip = '' }: Partial<Pick<FastifyRequest, 'ip'>>): string {
  if (!ip.includes(':') || ip.includes('.')) return ip;
  const [start = ''] = ip.split('::');
  const [first, second, third, fourth] = [...start.split(':'), '0', '0', '0'];
  return [first, second, third, parseInt(fourth || '0', 16) >> 8].join(':');
}
