/*
 * Checks that `aria-invalid` comes and goes on three fields: a plain input, the field inside a
 * dropdown, and an input with an error text beside it. The test changes the controls and the text,
 * then polls, since the directive marks only once its mutation observer has run.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { userEvent } from 'vitest/browser';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from './field.component';
import { WrongFieldsDirective } from './wrong-fields.directive';

@Component({
  selector: 'qg-form-host',
  imports: [DropdownComponent, FieldComponent, ReactiveFormsModule],
  hostDirectives: [WrongFieldsDirective],
  template: `
    <input aria-label="Title" [formControl]="title" />
    <qg-dropdown aria-label="Country" [formControl]="country" />
    <qg-field for="url" label="URL" [error]="urlError()"><input id="url" /></qg-field>
  `,
})
class FormHostComponent {
  readonly title = new FormControl('A title', Validators.required);
  /**
   * Invalid from the start, since 0 is below 1, but not marked until it is dirty.
   */
  readonly country = new FormControl(0, Validators.min(1));
  readonly urlError = signal('');
}

it('marks the fields that a form refuses or that have an error beside them, while it is so', async () => {
  const fixture = TestBed.createComponent(FormHostComponent);
  await fixture.whenStable();
  const { title, country, urlError } = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  // Names the marked fields by their id, or by their label where they have none.
  const wrong = () =>
    [...element.querySelectorAll('[aria-invalid=true]')].map(
      ({ id, ariaLabel }) => id || ariaLabel,
    );

  await userEvent.clear(element.querySelector('input')!);
  await expect.poll(wrong).toEqual(['Title']);

  title.setValue('Another');
  country.markAsDirty();
  urlError.set('This URL is not available');
  // The class `ng-dirty` reaches the page only when the view is checked again.
  fixture.changeDetectorRef.markForCheck();
  await expect.poll(wrong).toEqual(['Country', 'url']);

  urlError.set('');
  await expect.poll(wrong).toEqual(['Country']);
});
