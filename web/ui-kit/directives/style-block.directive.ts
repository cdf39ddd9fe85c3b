import {
  Directive,
  ElementRef,
  RendererStyleFlags2,
  Renderer2,
  effect,
  inject,
  input,
} from '@angular/core';

const IMPORTANT = /\s*!important$/;

/** Both `background-color` and `backgroundColor` are understood. */
const spelling = (name: string) => (name.includes('-') ? RendererStyleFlags2.DashCase : undefined);

/**
 * Styles its element with a block of declarations that may change, as editors' previews do. Each
 * new block is applied as a whole: `border` and `border-top` also speak for each other.
 */
@Directive({ selector: '[qgStyleBlock]' })
export class StyleBlockDirective {
  readonly qgStyleBlock = input<Readonly<Record<string, string>> | null>();

  constructor() {
    const renderer = inject(Renderer2);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      // Pages apply them in the order of their names.
      const block = Object.entries(this.qgStyleBlock() ?? {}).sort();
      for (const [name, value] of block) {
        const text = String(value);
        const isImportant = IMPORTANT.test(text);
        const flags = isImportant ? RendererStyleFlags2.Important : spelling(name);
        renderer.setStyle(host, name, text.replace(IMPORTANT, ''), flags);
      }
      onCleanup(() => {
        for (const [name] of block) renderer.removeStyle(host, name, spelling(name));
      });
    });
  }
}
