import { guard } from './guard';

/** Immutable wrapper of one checked value. */
export abstract class ValueObject<Value> {
  declare protected readonly props: { readonly value: Value };

  constructor(props: { value: Value }) {
    guard(
      'props of a value object must be an object',
      typeof props === 'object' && props !== null && !Array.isArray(props),
    );
    // Defined this way, `props` is not enumerable, so JSON.stringify of an instance gives {}. The
    // frozen copy keeps later changes to the caller's object out.
    Object.defineProperty(this, 'props', { value: Object.freeze({ ...props }) });
    // From here on a subclass can check, but can't add fields of its own.
    Object.freeze(this);
  }

  /** What travels to the back end. */
  toPrimitives(): Value {
    return this.props.value;
  }

  isEqualTo(other: this): boolean {
    return this.toPrimitives() === other.toPrimitives();
  }
}
