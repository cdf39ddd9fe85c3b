import { Pipe, type PipeTransform } from '@angular/core';

const UNITS = [
  ['day', 86_400],
  ['hour', 3600],
  ['minute', 60],
  ['second', 1],
] as const;

/** The time between a date and now, as in "3 hours ago". */
@Pipe({ name: 'timeago' })
export class TimeAgoPipe implements PipeTransform {
  transform(date: Date | string | number, locale: string): string {
    const seconds = (Date.now() - new Date(date).getTime()) / 1000;
    const distance = Math.abs(seconds);
    const [unit, length] =
      UNITS.find(([, length]) => length <= distance) ?? (['second', 1] as const);
    const count = Math.floor(distance / length);
    // Minus zero reads as past.
    return new Intl.RelativeTimeFormat(locale).format(seconds < 0 ? count : -count, unit);
  }
}
