import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';

/** The word by which a page can be addressed beside its number; null when it is emptied. */
export function readAddressWord(fields: Fields): string | null {
  const word = fields.text('urlIdentifier', { max: 100 });
  if (word && !/^[a-z\d]+(-[a-z\d]+)*$/.test(word)) {
    throw badRequest('urlIdentifier must be kebab case');
  }
  return word || null;
}
