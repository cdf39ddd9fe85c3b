import { guard } from './guard';
import { ValueObject } from './value-object';

const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-5][0-9a-f]{3}-[089ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

/** For the kernel's own messages. */
export class Uuid extends ValueObject<string> {
  /** Stands in where the platform has no random source. */
  static readonly FIXED_UUID = 'a1b2c3d4-e5f6-4c8a-9b0d-1e2f3a4b5c6d';

  constructor({ value }: { value: string }) {
    guard('must be a UUID', typeof value === 'string' && UUID.test(value));
    super({ value });
  }

  static generate(): Uuid {
    return new Uuid({ value: globalThis.crypto?.randomUUID?.() ?? Uuid.FIXED_UUID });
  }
}
