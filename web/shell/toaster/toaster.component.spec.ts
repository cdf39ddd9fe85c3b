/*
 * Checks the toaster with its real toasts and the real ToastService, from an announced message to
 * its place on the page. Fake timers stand in for the clock, so a test must advance time itself
 * before a toast can leave. Drawing and time are separate steps: heights are measured after a
 * first drawing, and the offsets that follow from them need a further one.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ToastService } from '@kernel/toasts/toast.service';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { ToasterComponent } from './toaster.component';

describe('ToasterComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('lets each toast leave in its own time, while the others move down', () => {
    const fixture = TestBed.createComponent(ToasterComponent);
    const toasts = TestBed.inject(ToastService);
    // Time goes first and the drawing second, so that what the timers changed is on the page when
    // it is read.
    const wait = (time: number) => {
      vi.advanceTimersByTime(time);
      fixture.detectChanges();
    };
    const shown = () =>
      [...fixture.nativeElement.querySelectorAll('.toast')].map((toast: HTMLElement) => [
        toast.querySelector('strong')?.textContent,
        toast.style.getPropertyValue('--offset'),
        toast.classList.contains('toast-exit'),
      ]);

    toasts.success('first', 'same');
    wait(1000);
    toasts.error('second', 'same', 'left');
    wait(0);
    expect(shown()).toEqual([
      ['first', '0px', false],
      ['second', '85px', false],
    ]);

    // The first toast reaches its 5000 ms here, the second has had 4000. The 85px are the first
    // one's height of 75 and the gap of 10, and they stay while the first one fades.
    wait(4000);
    expect(shown()).toEqual([
      ['first', '0px', true],
      ['second', '85px', false],
    ]);

    // The 500 ms of the exit are over, so the first toast is dropped and the second falls to 0px.
    wait(500);
    expect(shown()).toEqual([['second', '0px', false]]);

    // The second has 500 ms of its 5000 left, and then 500 for its exit.
    wait(1000);
    expect(shown()).toEqual([]);
  });

  it('leaves telling of a lost connection to the page that does', () => {
    const toaster = TestBed.createComponent(ToasterComponent).componentInstance;
    const toasts = TestBed.inject(ToastService);
    const failure = new HttpErrorResponse({ status: 0 });
    toasts.failure(failure);
    toasts.error('Error', 'Taken');
    expect(toaster.currentToasts()).toHaveLength(2);

    // No time passes in this test, so a toast can go only by being taken back, which the toaster
    // does by message.
    TestBed.createComponent(LoadFailedComponent);
    toasts.failure(failure);
    expect(toaster.currentToasts().map(({ message }) => message)).toEqual(['Taken']);
    toasts.takeBack('Taken');
    expect(toaster.currentToasts()).toEqual([]);
  });

  it('stacks long messages without covering one', () => {
    const fixture = TestBed.createComponent(ToasterComponent);
    const toasts = TestBed.inject(ToastService);
    for (const title of ['one', 'two', 'three']) toasts.info(title, 'Some more words. '.repeat(12));
    // The first pass draws and measures the toasts, the second places them by those heights.
    fixture.detectChanges();
    fixture.detectChanges();
    const boxes = [...fixture.nativeElement.querySelectorAll('.toast')] as HTMLElement[];
    // Without this, offsetTop could be read while a box is still on its way.
    boxes.forEach((box) => (box.style.transition = 'none'));
    const tops = boxes.map((box) => box.offsetTop);
    // Taller than the 85px step of one-line toasts, so a fixed step would make them overlap.
    expect(boxes[0]!.offsetHeight).toBeGreaterThan(85);
    expect(tops[1]! + boxes[1]!.offsetHeight).toBeLessThan(tops[0]!);
    expect(tops[2]! + boxes[2]!.offsetHeight).toBeLessThan(tops[1]!);
  });
});
