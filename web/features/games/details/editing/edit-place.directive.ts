import { DOCUMENT, Directive, ElementRef, afterNextRender, inject } from '@angular/core';
import { isInWindow } from '@ui-kit/layout/window-fit';
import { GameEditor } from './game-editor';

/** Holds a value of the game, or in its stead the form in which it is changed. */
@Directive({ selector: '[appEditPlace]', host: { '(click)': 'use()' } })
export class EditPlaceDirective {
  private readonly editor = inject(GameEditor);
  private readonly window = inject(DOCUMENT).defaultView;
  private usedAt?: number;

  /** Some sections stand on the page twice: the form has been opened or left here. */
  get isInUse(): boolean {
    return this.editor.place === this;
  }

  /** Whether the developer has scrolled on since, as during a long upload. */
  get isLeft(): boolean {
    return this.usedAt !== this.window?.scrollY;
  }

  protected use(): void {
    this.editor.place = this;
    this.usedAt = this.window?.scrollY;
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
    const control = nativeElement.querySelector<HTMLElement>('input, textarea, button');
    if (control && (!place.isLeft || isInWindow(control))) control.focus();
  });
}
