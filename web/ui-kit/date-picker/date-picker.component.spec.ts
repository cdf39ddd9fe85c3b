/*
 * Tests the date picker through a form, with mouse and keyboard, in a real browser. The host can
 * show it with or without a limit, and `start` renders it and returns small helpers that press,
 * pick and read. Those that press wait for the fixture to settle, so a test may check right after
 * them. Dates are built from local parts, which keeps the expectations independent of the time
 * zone.
 */
import { Component, LOCALE_ID, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { page, userEvent } from 'vitest/browser';
import { DatePickerComponent } from './date-picker.component';

@Component({
  selector: 'qg-date-host',
  imports: [DatePickerComponent, ReactiveFormsModule],
  template: `
    <p>Outside</p>
    @if (hasLimit()) {
      <qg-date-picker
        placeholder="Start"
        [formControl]="date"
        [limitTimestamp]="limit()"
        [setEmpty]="setEmpty"
      />
    } @else {
      <qg-date-picker placeholder="Start" [formControl]="date" />
    }
  `,
})
class DateHostComponent {
  readonly date = new FormControl<Date | null>(null);
  readonly hasLimit = signal(true);
  readonly limit = signal<Date | number | string | null>(0);
  /**
   * A plain field, not a signal, so it has to be set in `prepare`, ahead of the first render.
   */
  setEmpty = false;
}

describe('DatePickerComponent', () => {
  async function start(date: Date | null, prepare?: (host: DateHostComponent) => void) {
    const fixture = TestBed.createComponent(DateHostComponent);
    const host = fixture.componentInstance;
    // Set before the first `whenStable`, so the picker gets it as its initial value.
    host.date.setValue(date);
    prepare?.(host);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Looks again at each call, because the calendar comes and goes.
    const find = (selector: string) => element.querySelector<HTMLElement>(selector);
    const texts = (selector: string) =>
      [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    const field = find('.date') as HTMLInputElement;
    const press = async (target: Element) => {
      await userEvent.click(target);
      await fixture.whenStable();
    };
    return {
      host,
      field,
      find,
      press,
      open: () => press(field),
      pick: (day: number) => press(find(`[data-day="${day}"]`)!),
      step: (label: string) => press(find(`[aria-label="${label}"]`)!),
      texts,
      // Days that can be picked are those drawn as buttons.
      selectable: () => texts('td button').map(Number),
      stable: () => fixture.whenStable(),
    };
  }

  it('reports a written date back to the minute', async () => {
    const { host, field, open, texts, find } = await start(new Date(2025, 2, 5, 9, 5, 30));
    // The picker drops the 30 seconds and hands the shortened date back to the form.
    expect(host.date.value).toEqual(new Date(2025, 2, 5, 9, 5));
    expect(field.value).toBe('March 5, 2025 9:5');

    await open();
    expect([texts('header strong'), texts('.selected')]).toEqual([['March 2025'], ['5']]);
    expect(
      [...document.querySelectorAll<HTMLInputElement>('.time input')].map((i) => i.value),
    ).toEqual(['9', '5']);

    host.date.setValue(new Date(2026, 0, 2, 23, 59));
    expect(host.date.value).toEqual(new Date(2026, 0, 2, 23, 59));
    host.date.setValue(null);
    expect(host.date.value).toBeNull();
    // Clearing the date from outside does not close the calendar.
    expect(find('.calendar')).not.toBeNull();
  });

  it('picks a day and a time, and can be cleared', async () => {
    const { host, field, open, pick, step, texts, find, press } = await start(
      new Date(2025, 2, 1, 10, 0),
    );
    await open();
    await pick(5);
    // A new day keeps the time, here 10:00.
    expect(host.date.value).toEqual(new Date(2025, 2, 5, 10, 0));

    const hours = find('.time input') as HTMLInputElement;
    await userEvent.fill(hours, '24');
    // 24 is beyond the last hour, so both the field and the date get 23.
    expect([hours.value, host.date.value]).toEqual(['23', new Date(2025, 2, 5, 23, 0)]);
    await userEvent.click(hours);
    await userEvent.keyboard('8');
    // The typed 8 replaces the 23 instead of being added to it.
    expect([hours.value, host.date.value]).toEqual(['8', new Date(2025, 2, 5, 8, 0)]);

    await step('Next month');
    // The chosen day belongs to March, so April marks none.
    expect([texts('header strong'), texts('.selected')]).toEqual([['April 2025'], []]);
    await step('Previous month');
    expect(texts('.selected')).toEqual(['5']);

    await step('Clear date');
    expect([host.date.value, field.value, texts('.selected')]).toEqual([null, '', []]);
    // Clearing takes the date but leaves the hour and the shown month as they were.
    expect([hours.value, texts('header strong')]).toEqual(['8', ['March 2025']]);

    await press(find('p')!);
    expect(find('.calendar')).toBeNull();
  });

  it('takes days from its limit on, and none without a valid limit', async () => {
    const { host, open, selectable, texts, stable } = await start(new Date(2025, 2, 5), (host) =>
      host.limit.set(new Date(2025, 2, 10, 10)),
    );
    await open();
    // The limit's own day counts, although the limit is at 10 o'clock. The 5th that the form holds
    // lies before it and is not marked.
    expect([selectable()[0], selectable().at(-1), texts('.selected')]).toEqual([10, 31, []]);

    host.limit.set(null);
    await stable();
    expect(selectable()).toEqual([]);
    // A change of limit must not touch the date in the form.
    expect(host.date.value).toEqual(new Date(2025, 2, 5));
  });

  it('starts from today when it has no limit', async () => {
    vi.setSystemTime(new Date(2025, 2, 14, 23, 30));
    const { open, pick, selectable, texts } = await start(null, (host) => host.hasLimit.set(false));
    // The mocked clock covers just `start`. That the 14th is still today afterwards shows that the
    // picker took its day by then.
    vi.useRealTimers();
    await open();
    expect([selectable()[0], texts('.today')]).toEqual([14, ['14']]);
    expect(texts('.inactive-indicator')).toEqual([]);
    await pick(20);
    // Today gets this mark once another day is chosen.
    expect(texts('.inactive-indicator')).toEqual(['14']);
  });

  it('can drop the date that the form holds', async () => {
    // The form starts with a date, and `setEmpty` makes the picker replace it with null.
    const { host, field } = await start(new Date(), (host) => (host.setEmpty = true));
    expect([host.date.value, field.value]).toEqual([null, '']);
  });

  it('works by keyboard', async () => {
    const { host, field, find, stable } = await start(new Date(2025, 2, 30, 10, 0));
    field.focus();
    await userEvent.keyboard('{Enter}{Tab}{Tab}{Tab}{Tab}');
    // Four tabs from the field lead to the chosen day.
    expect(document.activeElement?.textContent.trim()).toBe('30');
    await userEvent.keyboard('{ArrowDown}{ArrowRight}{Enter}');
    // Down moves a week, from 30 March to 6 April, and right one day more, to the 7th; the time
    // stays.
    expect(host.date.value).toEqual(new Date(2025, 3, 7, 10, 0));

    await userEvent.keyboard('{Escape}');
    await stable();
    // Escape also brings the focus back to the field.
    expect([find('.calendar'), document.activeElement]).toEqual([null, field]);
  });

  it('is not cut off by what it stands in', async () => {
    const { field, find, open } = await start(new Date());
    const box = field.closest('qg-date-picker')!.parentElement!;
    // At the bottom edge, in a box that hides its overflow, the calendar has to open upwards and
    // out of the box.
    box.style.cssText = 'position: fixed; bottom: 0; height: 5rem; overflow: hidden';
    await open();
    const { top, bottom, left } = find('.calendar')!.getBoundingClientRect();
    expect(bottom).toBeLessThanOrEqual(field.getBoundingClientRect().top);
    // Asks what is really drawn at a point just inside the calendar; a clipped one would not be
    // found there.
    expect(find('.calendar')!.contains(document.elementFromPoint(left + 20, top + 20))).toBe(true);
  });

  it.each([0, 150, 300])('is reached whole on a phone held sideways, %s px down', async (top) => {
    await page.viewport(740, 360);
    const { open, field, find } = await start(null);
    // A width of 320 px leaves 420 of the 740 free on the right, where the calendar is expected.
    find('qg-date-picker')!.style.cssText = `position: fixed; top: ${top}px; width: 320px`;
    await open();
    const calendar = find('.calendar')!;
    const box = calendar.getBoundingClientRect();
    expect(box.top).toBeGreaterThanOrEqual(0);
    expect(box.bottom).toBeLessThanOrEqual(360);
    // The rest is a scroll away.
    expect(getComputedStyle(calendar).overflowY).toBe('auto');
    expect(box.left).toBeGreaterThanOrEqual(field.getBoundingClientRect().right);
    // Gives later tests the wide viewport back.
    await page.viewport(1280, 800);
  });

  it('names months and days in Spanish', async () => {
    // Has to come before `start`, since TestBed takes no more configuration once a component has
    // been created.
    TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'es' }] });
    const { field, open, texts } = await start(new Date(2025, 8, 5, 23, 59));
    expect(field.value).toBe('Septiembre 5, 2025 23:59');
    await open();
    // The week begins on Monday.
    expect(texts('th')).toEqual(['Lu', 'Ma', 'Mi', 'Ju', 'Vi', 'Sá', 'Do']);
  });
});
