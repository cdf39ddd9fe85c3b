import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';

/** The word by which a page can be addressed beside its number; null when it is emptied. */
export function readAddressWord(fields: Fields, name = 'urlIdentifier', max = 100): string | null {
  const word = fields.text(name, { max });
  if (word && !/^[a-z\d]+(-[a-z\d]+)*$/.test(word)) {
    throw badRequest(`${name} must be kebab case`);
  }
  return word || null;
}
