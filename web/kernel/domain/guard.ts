import { DomainError } from './domain-error';

class DomainException extends DomainError {
  constructor(message: string) {
    super(`Domain Exception: ${message}`);
  }
}

/** Raises `error`, or a domain error with the message, unless the condition holds. */
export function guard(message: string, condition: boolean, error?: DomainError): asserts condition {
  if (!condition) throw error ?? new DomainException(message);
}
