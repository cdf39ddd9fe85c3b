import { guard } from './guard';
import { ValueObject } from './value-object';

/** The back end's rule: whoever could register with an address can use it everywhere. */
export const EMAIL = /^[^\s@,;<>]+@[^\s@,;<>]+\.[^\s@,;<>]{2,}$/;

export class Email extends ValueObject<string> {
  constructor({ value }: { value: string }) {
    guard('email must be a string', typeof value === 'string');
    guard('email must be a well-formed email', EMAIL.test(value));
    super({ value });
  }
}
