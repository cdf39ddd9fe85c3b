/*
 * Binds the star rating to a form control and clicks at chosen places on the third star. The steps
 * build on each other: the value left by one click is the starting point of the next. Each change
 * is followed by whenStable, so that the text and the stars are up to date when they are read.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { StarRatingComponent } from './star-rating.component';

@Component({
  selector: 'app-stars-host',
  imports: [ReactiveFormsModule, StarRatingComponent],
  template: `<qg-star-rating [formControl]="control" [disableIf]="isLocked()" />`,
})
class StarsHostComponent {
  readonly control = new FormControl(3.7);
  readonly isLocked = signal(false);
}

it('sets whole and half stars by clicks, unless it is locked', async () => {
  const fixture = TestBed.createComponent(StarsHostComponent);
  await fixture.whenStable();
  const { control, isLocked } = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const text = () => element.textContent.trim();
  // Every star has an outline, so only the other paths count: one for each full or half star.
  const filled = () => element.querySelectorAll('path:not(.outline)').length;
  expect([text(), filled()]).toEqual(['3.7', 4]);

  const clickThird = async (share: number) => {
    const area = element.querySelectorAll<HTMLElement>('.area')[2]!;
    // The place of the click is worked out from the measured area, so the test needs a real
    // layout.
    const { left, top, width } = area.getBoundingClientRect();
    const place = { clientX: left + width * share, clientY: top + 5 };
    area.dispatchEvent(new MouseEvent('click', { bubbles: true, ...place }));
    await fixture.whenStable();
  };
  await clickThird(0.3);
  // Two full stars and the half third one make three paths.
  expect([control.value, text(), filled()]).toEqual([2.5, '2.5', 3]);
  // Exactly half the width already belongs to the right half, which gives the whole star.
  await clickThird(0.5);
  expect(control.value).toBe(3);
  isLocked.set(true);
  await fixture.whenStable();
  // The same click gave 2.5 before; that the value stays at 3 shows the lock at work.
  await clickThird(0.3);
  expect(control.value).toBe(3);
});
