/*
 * Accepts any string except the empty one. Nothing is trimmed, so a single blank passes.
 */
import { guard } from './guard';
import { ValueObject } from './value-object';

export class NonEmptyString extends ValueObject<string> {
  constructor({ value }: { value: string }) {
    guard('value must be a string', typeof value === 'string');
    guard('value must not be empty', value !== '');
    super({ value });
  }
}
