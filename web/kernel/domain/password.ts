import { guard } from './guard';
import { ValueObject } from './value-object';

export class Password extends ValueObject<string> {
  constructor({ value }: { value: string }) {
    // Comes first: reading the length of null would raise a TypeError instead of a domain error.
    guard('password must be a string', typeof value === 'string');
    guard('password must be 8 characters min', value.length >= 8);
    super({ value });
  }
}
