import { Directive, input, model } from '@angular/core';

/** What the forms for one kind of style share. */
@Directive()
export abstract class StyleBox<Form extends object> {
  readonly styles = model.required<Form>();
  /** Makes the ids of the controls differ from section to section. */
  readonly section = input.required<string>();

  protected patch(change: Partial<Form>): void {
    this.styles.update((styles) => ({ ...styles, ...change }));
  }
}
