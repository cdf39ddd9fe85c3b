import { Directive, ElementRef, HostAttributeToken, effect, inject, input } from '@angular/core';

/** An icon's class; `shape` is what stands inside its `svg` of 24 by 24. */
export interface LucideIcon {
  readonly shape: string;
}

/** Draws an icon in the colour of the text around it. */
@Directive({
  host: {
    viewBox: '0 0 24 24',
    '[attr.width]': 'size()',
    '[attr.height]': 'size()',
    '[attr.stroke-width]': 'strokeWidth()',
    '[attr.aria-hidden]': 'isNamed || title() ? null : true',
  },
})
export class IconDirective {
  readonly size = input(24);
  readonly strokeWidth = input(2);
  /** Names an icon that stands alone. */
  readonly title = input<string>();

  protected readonly isNamed = inject(new HostAttributeToken('aria-label'), { optional: true });
  private readonly svg = inject<ElementRef<SVGSVGElement>>(ElementRef).nativeElement;

  constructor() {
    // On a page that the server has drawn, the icon is there already.
    let isDrawn = this.svg.firstChild !== null;
    effect(() => {
      const icon = this.icon();
      const title = this.title();
      if (!isDrawn) this.draw(icon, title);
      isDrawn = false;
    });
  }

  protected icon(): LucideIcon {
    return this.constructor as unknown as LucideIcon;
  }

  private draw({ shape }: LucideIcon, title: string | undefined): void {
    // The server's document can parse drawings only inside an element of its own.
    const frame = this.svg.ownerDocument.createElement('div');
    frame.innerHTML = `<svg><title></title>${shape}</svg>`;
    const drawing = frame.firstChild!;
    const name = drawing.firstChild!;
    if (title) name.textContent = title;
    else drawing.removeChild(name);
    this.svg.textContent = '';
    while (drawing.firstChild) this.svg.appendChild(drawing.firstChild);
  }
}

/** An icon that is chosen while the page runs. */
@Directive({ selector: 'svg[lucideIcon]' })
export class LucideDynamicIcon extends IconDirective {
  readonly lucideIcon = input.required<LucideIcon>();

  protected override icon(): LucideIcon {
    return this.lucideIcon();
  }
}
