/*
 * Runs the validators through tables of values that must pass and values that must fail, then
 * checks `toKebabCase` on pairs of input and result. A passing value has to give null and a
 * failing one an object with just the error key, which also serves as the name of the test.
 * Control validators get a lone `FormControl`, group validators a `FormGroup` of the two controls
 * `a` and `b`.
 */
import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import {
  kebabCaseSchemaValidator,
  kebabCaseValidator,
  linkValidator,
  maxChipsValidator,
  naturalNumberValidator,
  screenResolutionValidator,
} from './control-validators';
import {
  atLeastOneRequiredValidator,
  mustBeDifferentValidator,
  passwordMatchValidator,
  requiredIfFirstExistsValidator,
  requiredIfFirstValueValidator,
} from './group-validators';
import { toKebabCase } from './to-kebab-case';

describe('validators of a control', () => {
  it.each<[string, ValidatorFn, unknown[], unknown[]]>([
    ['maxChips', maxChipsValidator(3), [null, [], [1, 2, 3]], [[1, 2, 3, 4]]],
    [
      'kebabCase',
      kebabCaseValidator,
      [null, '', 'my-game-2'],
      ['My-game', 'my--game', '-my', 'my-', 'my game', 'año'],
    ],
    [
      'link',
      linkValidator,
      [null, '', 'https://www.example.com/fair', 'example.com'],
      ['not a link', 'nonsense', 'ftp://example.com', 'javascript:a.b'],
    ],
    ['naturalNumberError', naturalNumberValidator, [null, '', 1, 2.5, '7'], [0, -3, 'seven']],
    [
      'screenResolutionError',
      screenResolutionValidator,
      [null, '', '800x600', '1920x1080'],
      ['8x600', '12345x600', '1920X1080', '1920 x 1080'],
    ],
  ])('%s', (key, validator, passing, failing) => {
    const check = (value: unknown) => validator(new FormControl(value));
    expect(passing.map(check)).toEqual(passing.map(() => null));
    expect(failing.map(check)).toEqual(failing.map(() => ({ [key]: true })));
  });

  it('tells a signal form what is wrong with an address word', () => {
    expect(kebabCaseSchemaValidator('')).toBeUndefined();
    expect(kebabCaseSchemaValidator('my-post')).toBeUndefined();
    // The signal form gets a `kind` and a message instead of the `kebabCase` key of the control
    // validator.
    expect(kebabCaseSchemaValidator('My post')).toEqual({
      kind: 'kebab-case',
      message: 'Value is not kebab-case',
    });
  });
});

describe('validators of a group', () => {
  // Each pair holds the values of `a` and `b`. Under `requiredIfFirstExists` a 0 counts as missing
  // on either side, so [0, null] passes and [1, 0] fails. Under `requiredIfFirstValue` the number
  // 5 fails because it has no length.
  it.each<[string, ValidatorFn, [unknown, unknown][], [unknown, unknown][]]>([
    [
      'passwordMatch',
      passwordMatchValidator('a', 'b'),
      [
        ['', ''],
        ['x', 'x'],
      ],
      [['x', 'X']],
    ],
    [
      'mustBeDifferent',
      mustBeDifferentValidator('a', 'b'),
      [['x', 'y']],
      [
        ['', ''],
        ['x', 'x'],
      ],
    ],
    [
      'atLeastOneRequired',
      atLeastOneRequiredValidator(['a', 'b']),
      [['', 1]],
      [
        ['', 0],
        [null, false],
      ],
    ],
    [
      'requiredIfFirstExists',
      requiredIfFirstExistsValidator('a', 'b'),
      [
        ['', ''],
        ['x', 'y'],
        [0, null],
      ],
      [
        ['x', ''],
        [1, 0],
      ],
    ],
    [
      'requiredIfFirstValue',
      requiredIfFirstValueValidator('a', 'b', 'code'),
      [
        ['text', null],
        ['code', 'js'],
        ['code', ['js']],
      ],
      [
        ['code', null],
        ['code', ''],
        ['code', []],
        ['code', 5],
      ],
    ],
  ])('%s', (key, validator, passing, failing) => {
    const check = ([a, b]: [unknown, unknown]) =>
      validator(new FormGroup({ a: new FormControl(a), b: new FormControl(b) }));
    expect(passing.map(check)).toEqual(passing.map(() => null));
    expect(failing.map(check)).toEqual(failing.map(() => ({ [key]: true })));
  });
});

// A hyphen goes only between a small letter and a capital, so the digit in 'item2Go' gets none. A
// run of blanks and underscores becomes a single hyphen, and other signs such as "!" stay, which
// leaves them for the validators to refuse.
it.each([
  ['My Cool_Game', 'my-cool-game'],
  ['myCoolGame', 'my-cool-game'],
  [' my game ', 'my-game'],
  ['item2Go', 'item2go'],
  ['a \t_ b!', 'a-b!'],
])('toKebabCase turns %j into %j', (text, word) => {
  expect(toKebabCase(text)).toBe(word);
});
