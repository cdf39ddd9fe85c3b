import { DOCUMENT, Directive, ElementRef, inject } from '@angular/core';

/** Answers a click with a ring that spreads from the clicked point. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[qg-ripple]',
  host: { '(click)': 'spread($event)' },
})
export class RippleDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);

  protected spread(click: MouseEvent): void {
    const box = this.host.getBoundingClientRect();
    const x = click.clientX - box.left;
    const y = click.clientY - box.top;
    const radius = Math.ceil(Math.max(x, box.width - x, y, box.height - y));

    const ripple = this.document.createElement('span');
    ripple.className = 'ripple';
    ripple.style.width = ripple.style.height = `${2 * radius}px`;
    ripple.style.left = `${x - radius}px`;
    ripple.style.top = `${y - radius}px`;

    this.host.querySelector('.ripple')?.remove();
    // An element that is already positioned holds its ripple as it stands.
    if (getComputedStyle(this.host).position === 'static') this.host.style.position = 'relative';
    this.host.style.overflow = 'hidden';
    this.host.append(ripple);
  }
}
