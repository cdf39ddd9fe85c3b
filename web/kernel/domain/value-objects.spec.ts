/*
 * Runs the value objects through tables of accepted and refused input, then checks the object
 * guard and equality. Each refusal is tied to its message, which shows that the intended guard
 * raised it.
 */
import { CssJson } from './css-json';
import { Email } from './email';
import { NonEmptyString } from './non-empty-string';
import { Password } from './password';
import { Uuid } from './uuid';

const refused = {
  email: 'email must be a well-formed email',
  json: 'The CSS JSON Must be a valid JSON',
  banned: 'The CSS JSON Cannot have banned CSS Properties',
};

describe('value objects', () => {
  // The nested "position" passes because CssJson looks at top-level keys, and the upper-case UUID
  // because its pattern ignores case.
  it.each([
    [NonEmptyString, ' '],
    [Email, 'ana@quorvel.io'],
    [Email, 'ana+games@mail.quorvel-games.studio'],
    [Password, '12345678'],
    [CssJson, '{}'],
    [CssJson, '{"flex-grow":"1","color":{"position":"a name further in"}}'],
    [Uuid, Uuid.FIXED_UUID.toUpperCase()],
  ])('%o keeps %j', (ValueObject, value) => {
    const wrapped = new ValueObject({ value });
    expect(wrapped.toPrimitives()).toBe(value);
    // Object.assign throws when it can't set a property, and a frozen instance takes no new one.
    expect(() => Object.assign(wrapped, { value: 'other' })).toThrow(TypeError);
    expect(JSON.stringify(wrapped)).toBe('{}');
  });

  // Undefined and null have to meet the type guard before any other check reads them. The UUID
  // fails on the 7 that opens its third group, where the pattern allows 0 to 5.
  it.each([
    [NonEmptyString, 5, 'value must be a string'],
    [NonEmptyString, '', 'value must not be empty'],
    [Email, undefined, 'email must be a string'],
    [Email, 'ana@quorvel', refused.email],
    [Password, null, 'password must be a string'],
    [Password, '1234567', 'password must be 8 characters min'],
    [CssJson, '{color: "red"}', refused.json],
    [CssJson, '{"color":"red","position":"fixed"}', refused.banned],
    [CssJson, '{"Position":"fixed"}', refused.banned],
    [CssJson, '{"minWidth":"100vw"}', refused.banned],
    [CssJson, '{"cssText":"position:fixed"}', refused.banned],
    [Uuid, 'a1b2c3d4-e5f6-7c8a-9b0d-1e2f3a4b5c6d', 'must be a UUID'],
  ])('%o refuses %j', (ValueObject, value, message) => {
    // An Error object is compared by its whole message, prefix included; a plain string would also
    // match a part of it.
    expect(() => new ValueObject({ value: value as string })).toThrow(
      new Error(`Domain Exception: ${message}`),
    );
  });

  it('refuses anything but a record of fields', () => {
    expect(() => new CssJson(['{}'] as never)).toThrow('props of a value object must be an object');
  });

  it('are equal when they hold the identical text', () => {
    const email = new Email({ value: 'ana@quorvel.io' });
    expect(email.isEqualTo(new Email({ value: 'ana@quorvel.io' }))).toBe(true);
    expect(email.isEqualTo(new Email({ value: 'Ana@quorvel.io' }))).toBe(false);
  });
});
