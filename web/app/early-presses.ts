import type { ApplicationRef } from '@angular/core';
import type { EarlyPresses } from './drawing/first-moments';

function press(element: HTMLElement | undefined): void {
  if (!element?.matches('input')) return element?.click();

  for (const type of ['keydown', 'keyup']) {
    element.dispatchEvent(new KeyboardEvent(type, { key: 'Enter', bubbles: true }));
  }
  element.closest('form')?.querySelector<HTMLElement>('button:not([type])')?.click();
}

/** The application answers what was pressed before it ran, where `find` says it is now. */
export function answerEarlyPresses(
  application: ApplicationRef,
  find = (element: HTMLElement): HTMLElement | undefined => element,
): void {
  const { earlyPresses: early } = window as { earlyPresses?: EarlyPresses };
  early?.waiting.abort();
  for (const element of early?.elements ?? []) {
    // The one before may have changed what this one does.
    application.tick();
    press(find(element));
  }
}
