import { guard } from './guard';
import { ValueObject } from './value-object';

const EMAIL = /^[\w.-]+@([\w-]+\.)+[\w-]{2,4}$/;

export class Email extends ValueObject<string> {
  constructor({ value }: { value: string }) {
    guard('email must be a string', typeof value === 'string');
    guard('email must be a well-formed email', EMAIL.test(value));
    super({ value });
  }
}
