/*
 * Checks in a browser page that the directive draws by viewport width and redraws after a resize.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';
import { MatchesDirective } from './matches.directive';

@Component({
  selector: 'qg-layouts',
  imports: [MatchesDirective],
  template: `
    <p *matches="{ screen: 'desktop', breakpoint: 'medium' }">wide</p>
    <p *matches="{ screen: 'mobile', breakpoint: 'small' }">narrow</p>
  `,
})
class LayoutsComponent {}

it('matches draws what fits the screen, and follows its width', async () => {
  // 960 and 959 lie on either side of the border between `medium` and `small`.
  await page.viewport(960, 600);
  const fixture = TestBed.createComponent(LayoutsComponent);
  const text = () => fixture.nativeElement.textContent.trim();
  await fixture.whenStable();
  expect(text()).toBe('wide');

  await page.viewport(959, 600);
  // The query's change event may come after the resize, hence the polling.
  await expect.poll(text).toBe('narrow');
});
