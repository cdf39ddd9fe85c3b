/*
 * Puts the button far below a focused input, then checks that copying does not scroll back up to
 * it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CopyButtonComponent } from './copy-button.component';

@Component({
  selector: 'qg-long-page',
  imports: [CopyButtonComponent],
  template: `
    <input />
    <div style="height: 5000px"></div>
    <qg-copy-button text="Key" />
  `,
})
class LongPageComponent {}

it('copying leaves the page where it is, also in browsers whose buttons take no focus', async () => {
  const fixture = TestBed.createComponent(LongPageComponent);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  page.querySelector('input')!.focus();
  const button = page.querySelector('button')!;
  button.scrollIntoView();
  const place = scrollY;

  // A scripted click moves no focus, just like a press in those browsers.
  button.click();
  // Makes sure that the page had really scrolled.
  expect(place).toBeGreaterThan(1000);
  expect(scrollY).toBe(place);
});
