import { Directive, ElementRef, afterNextRender, inject } from '@angular/core';
import { GameEditor } from './game-editor';

/** Holds a value of the game, or in its stead the form in which it is changed. */
@Directive({ selector: '[appEditPlace]', host: { '(click)': 'editor.place = this' } })
export class EditPlaceDirective {
  protected readonly editor = inject(GameEditor);

  /** Some sections stand on the page twice: the form has been opened or left here. */
  get isInUse(): boolean {
    return this.editor.place === this;
  }
}

/** For forms and edit buttons: what comes gets the keyboard's focus that went with the other. */
export function takeOverFocus(): void {
  const place = inject(EditPlaceDirective);
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  afterNextRender(() => {
    const { activeElement, body } = nativeElement.ownerDocument;
    if (!place.isInUse || activeElement !== body) return;
    nativeElement.querySelector<HTMLElement>('input, textarea, button')?.focus();
  });
}
