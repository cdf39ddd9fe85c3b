/*
 * Goes through whatever the errors module exports, so a new class is checked without being listed
 * here.
 */
import { DomainError } from '@kernel/domain/domain-error';
import * as errors from './domain-errors';

describe('domain errors', () => {
  it('are told apart by class, and all keep the name that pages show', () => {
    const kinds = Object.values(errors);
    // Has to be adjusted whenever a class is added or removed.
    expect(kinds).toHaveLength(38);
    for (const Kind of kinds) {
      const error = new Kind('from the server');
      expect(error).toBeInstanceOf(DomainError);
      expect(error.name).toBe('Error');
      // No kind may extend another, or an instanceof check for the parent would catch the child,
      // too.
      expect(kinds.filter((Other) => error instanceof Other)).toEqual([Kind]);
    }
  });

  it.each([
    [new errors.GameNotFoundError(), 'Domain Exception: Game not found'],
    [new errors.JamNotFoundError(), 'Jam not found'],
    [new errors.InvalidUserDataError('Nick taken'), 'Nick taken'],
  ])('say what is wrong: %s', (error, message) => {
    expect(error.message).toBe(message);
  });
});
