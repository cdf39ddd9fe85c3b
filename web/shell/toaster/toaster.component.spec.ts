import { TestBed } from '@angular/core/testing';
import { ToastService } from '@kernel/toasts/toast.service';
import { ToasterComponent } from './toaster.component';

describe('ToasterComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('lets each toast leave in its own time, while the others move down', () => {
    const fixture = TestBed.createComponent(ToasterComponent);
    const toasts = TestBed.inject(ToastService);
    const wait = (time: number) => {
      vi.advanceTimersByTime(time);
      fixture.detectChanges();
    };
    const shown = () =>
      [...fixture.nativeElement.querySelectorAll('.toast')].map((toast: HTMLElement) => [
        toast.querySelector('strong')?.textContent,
        toast.style.bottom,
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

    wait(4000);
    expect(shown()).toEqual([
      ['first', '0px', true],
      ['second', '85px', false],
    ]);

    wait(500);
    expect(shown()).toEqual([['second', '0px', false]]);

    wait(1000);
    expect(shown()).toEqual([]);
  });
});
