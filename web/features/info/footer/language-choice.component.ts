import { Component, LOCALE_ID, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { DropdownComponent, type DropdownOption } from '@ui-kit/dropdown/dropdown.component';

/** Leads to the site in another language. */
@Component({
  selector: 'app-language-choice',
  imports: [DropdownComponent, ReactiveFormsModule],
  // Who comes back from the other language finds this page as they left it.
  host: { '(window:pageshow)': 'localeDD.reset()' },
  template: `
    <qg-dropdown
      id="languages"
      aria-label="Language"
      i18n-aria-label="@@info.footer.language"
      [data]="locales"
      [formControl]="localeDD"
      (change)="changeLocale()"
    />
  `,
})
export class LanguageChoiceComponent {
  protected readonly localeDD = new FormControl(inject(LOCALE_ID), { nonNullable: true });
  protected readonly locales: readonly DropdownOption<string>[] = [
    { label: 'English', value: 'en' },
    { label: 'Español', value: 'es' },
  ];

  /** The other language is another build of the site, which starts afresh. */
  protected changeLocale(): void {
    location.assign(`${AppConstants.SERVER}/${this.localeDD.value}`);
  }
}
