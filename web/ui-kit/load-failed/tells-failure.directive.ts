import { Directive, inject } from '@angular/core';
import { ToastService } from '@kernel/toasts/toast.service';

/** Marks what says on the page that something could not be loaded: a toast would repeat it. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[tellsFailure]',
})
export class TellsFailureDirective {
  constructor() {
    inject(ToastService).leaveTroubleToPage();
  }
}
