/*
 * Splits the time up to a date into units and redraws them each second. An effect owns the
 * interval, so a new `targetDate` stops the old countdown and starts another. Outside the browser
 * no tick runs, `left` stays undefined and the template draws nothing.
 */
import { isPlatformBrowser } from '@angular/common';
import { Component, PLATFORM_ID, effect, inject, input, output, signal } from '@angular/core';

interface TimeLeft {
  readonly days: number;
  readonly hours: number;
  readonly minutes: number;
  readonly seconds: number;
  readonly expired: boolean;
}

const SECOND = 1000;

/**
 * 90,061,000 ms are 90,061 s: 1 day, 25 % 24 = 1 hour, 1501 % 60 = 1 minute and 1 second.
 */
export function timeLeft(milliseconds: number): TimeLeft {
  // Exactly 0 has not expired yet.
  const expired = milliseconds < 0;
  const seconds = expired ? 0 : Math.floor(milliseconds / SECOND);
  return {
    days: Math.floor(seconds / 86_400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
    expired,
  };
}

/** Counts down to a moment, second by second; once it is over, it stays at zero. */
@Component({
  selector: 'qg-countdown',
  styleUrl: './countdown.component.css',
  template: `
    @if (left(); as left) {
      @if (left.days) {
        <div><span i18n="@@ui-kit.countdown.days">Days</span>{{ left.days }}</div>
      }
      @if (left.hours) {
        <div><span i18n="@@ui-kit.countdown.hours">Hours</span>{{ left.hours }}</div>
      }
      <div><span i18n="@@ui-kit.countdown.minutes">Minutes</span>{{ left.minutes }}</div>
      <div><span i18n="@@ui-kit.countdown.seconds">Seconds</span>{{ left.seconds }}</div>
    }
  `,
  host: { role: 'timer' },
})
export class CountdownComponent {
  readonly targetDate = input.required<Date>();
  /** The moment has come while somebody was looking. */
  readonly expired = output<void>();

  protected readonly left = signal<TimeLeft | undefined>(undefined);
  private readonly isBrowser = isPlatformBrowser(inject(PLATFORM_ID));

  constructor() {
    effect((onCleanup) => {
      const target = this.targetDate().getTime();
      if (!this.isBrowser) return;
      const tick = () => {
        const left = timeLeft(target - Date.now());
        this.left.set(left);
        return left.expired;
      };
      // A date already past shows zeros, but starts no interval and does not emit `expired`.
      if (tick()) return;
      const timer = setInterval(() => {
        if (!tick()) return;
        clearInterval(timer);
        this.expired.emit();
      }, SECOND);
      // Runs when the date changes and when the component is destroyed.
      onCleanup(() => clearInterval(timer));
    });
  }
}
