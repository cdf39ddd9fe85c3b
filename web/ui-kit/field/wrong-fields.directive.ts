import { DestroyRef, Directive, ElementRef, afterNextRender, inject } from '@angular/core';

const FIELDS =
  'input:not([type=checkbox], [type=radio], [type=file]), textarea, select, [role=combobox], [role=textbox]';
/** Widgets that hold the fields of a single control. */
const WIDGETS = 'qg-chip-input, qg-code-input, qg-date-picker, qg-dropdown, qg-rich-text';

/** Its form doesn't take what was entered. */
const isRefused = (field: Element) =>
  [field, field.closest(WIDGETS)].some((control) => control?.matches('.ng-invalid.ng-dirty'));

/** Beside it stands what is wrong. */
const hasError = (field: Element) =>
  !!field.closest('.field')?.querySelector('.field-error')?.textContent.trim();

/** Marks every wrong field of the site with `aria-invalid`, by which the styles know it as well. */
@Directive()
export class WrongFieldsDirective {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const changes = new MutationObserver(() => this.mark());
      changes.observe(this.page, {
        subtree: true,
        childList: true,
        characterData: true,
        attributeFilter: ['class'],
      });
      destroyRef.onDestroy(() => changes.disconnect());
    });
  }

  private mark(): void {
    for (const field of this.page.querySelectorAll(FIELDS)) {
      if (isRefused(field) || hasError(field)) field.setAttribute('aria-invalid', 'true');
      else field.removeAttribute('aria-invalid');
    }
  }
}
