/*
 * Accepts a text that parses as JSON and has no banned property among its top-level keys; nested
 * keys aren't looked at.
 */
import { isBannedCss } from '@kernel/styles/banned-css';
import { guard } from './guard';
import { ValueObject } from './value-object';

/** The JSON text of one block of style declarations. */
export class CssJson extends ValueObject<string> {
  constructor(props: { value: string }) {
    super(props);
    const declarations = parse(props.value);
    // JSON can't express undefined, so here it can only mean that parsing failed.
    guard('The CSS JSON Must be a valid JSON', declarations !== undefined);
    guard(
      'The CSS JSON Cannot have banned CSS Properties',
      !Object.keys(Object(declarations)).some(isBannedCss),
    );
  }
}

function parse(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}
