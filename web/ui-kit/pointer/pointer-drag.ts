import { DOCUMENT, DestroyRef, inject } from '@angular/core';

/** Follows the pointer over the whole page until it is released, wherever that happens. */
export class PointerDrag {
  private readonly document = inject(DOCUMENT);
  private listeners?: AbortController;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  get isRunning(): boolean {
    return this.listeners !== undefined;
  }

  start(follow: (event: PointerEvent) => void): void {
    this.stop();
    this.listeners = new AbortController();
    const { signal } = this.listeners;
    const move = (event: PointerEvent) => {
      // Safari tells of no release once a context menu has opened.
      if (event.buttons) follow(event);
      else this.stop();
    };
    this.document.addEventListener('pointermove', move, { signal });
    // Safari would select all that lies around what is dragged.
    this.document.addEventListener('selectstart', (event) => event.preventDefault(), { signal });
    this.document.addEventListener('pointerup', () => this.stop(), { signal });
    this.document.addEventListener('pointercancel', () => this.stop(), { signal });
  }

  stop(): void {
    this.listeners?.abort();
    this.listeners = undefined;
  }
}
