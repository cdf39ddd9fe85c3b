import { Directive, ElementRef, inject, output } from '@angular/core';

/** Tells of every click on the page that lands outside its element. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[clickOutside]',
  host: { '(document:click)': 'onClick($event)' },
})
export class ClickOutsideDirective {
  readonly clickOutside = output<void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected onClick(event: Event): void {
    if (!this.host.contains(event.target as Node)) this.clickOutside.emit();
  }
}
