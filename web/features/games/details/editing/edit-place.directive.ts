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
    // Safari gives it to the page's whole content when a button is clicked.
    const isFree = nativeElement.ownerDocument.activeElement?.contains(nativeElement);
    if (!place.isInUse || !isFree) return;
    nativeElement.querySelector<HTMLElement>('input, textarea, button')?.focus();
  });
}
