/*
 * Tests the user picker in a browser, inside a host that plays the part of the store: it records
 * each search and pick, and answers a search at once from three people. start() renders the host
 * and returns the input with functions that read the list afresh. The tests type, wait for the
 * list and then choose somebody, or check that nobody can be chosen.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { page, userEvent } from 'vitest/browser';
import type { UserSearchResult } from '@kernel/records/user';
import { UserPickerComponent } from './user-picker.component';

const PEOPLE = ['Ada', 'Adam', 'Bea'].map((nick, id): UserSearchResult => ({
  id,
  nick,
  avatar: '',
  banner: '',
}));

@Component({
  selector: 'qg-user-picker-host',
  imports: [UserPickerComponent],
  template: `
    <qg-user-picker
      [results]="results()"
      [isLoading]="isLoading()"
      (searched)="search($event)"
      (picked)="picked.push($event.nick)"
    />
  `,
})
class PickerHostComponent {
  readonly results = signal<readonly UserSearchResult[]>(PEOPLE);
  readonly isLoading = signal(false);
  readonly searches: string[] = [];
  readonly picked: string[] = [];

  search(text: string): void {
    this.searches.push(text);
    // An empty text finds nobody. Only the nick is put in lower case, so the tests have to type
    // small letters.
    this.results.set(PEOPLE.filter(({ nick }) => text && nick.toLowerCase().startsWith(text)));
  }
}

describe('UserPickerComponent', () => {
  async function start() {
    // The picker imports RouterLink, which needs a router to be provided.
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
    const fixture = TestBed.createComponent(PickerHostComponent);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return {
      host: fixture.componentInstance,
      box: element.querySelector('input')!,
      rows: () => [...element.querySelectorAll('strong')].map(({ textContent }) => textContent),
      isOpen: () => !!element.querySelector('.panel'),
    };
  }

  // The keyboard case goes from no highlight (-1) to Ada (0) and on to Adam (1), whom Enter then
  // picks.
  it.each([
    ['a click', () => userEvent.click(page.getByText('Adam'))],
    ['the keyboard', () => userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}')],
    ['a button reached by tab', () => userEvent.keyboard('{Tab}{Tab}{Tab}{Enter}')],
  ])('is ready for the next name after a choice by %s', async (_way, choose) => {
    const { host, box, rows, isOpen } = await start();
    await userEvent.click(box);
    // The host starts with all three people as results, but the picker offers none before a
    // search.
    expect(rows()).toEqual([]);
    await userEvent.keyboard('ad');
    // The picker waits 250 ms after the last letter, so the list has to be polled for.
    await expect.poll(rows).toEqual(['Ada', 'Adam']);
    await choose();
    expect([host.picked, box.value, isOpen()]).toEqual([['Adam'], '', false]);
    // The "a" alone is too short and emits an empty text at once, "ad" follows after the pause,
    // and the reset after the choice emits the last empty one.
    expect(host.searches).toEqual(['', 'ad', '']);

    await userEvent.keyboard('be');
    await expect.poll(rows).toEqual(['Bea']);
    // The first Enter takes Bea without any highlight, as the first result. The second finds an
    // empty box and picks nobody.
    await userEvent.keyboard('{Enter}{Enter}');
    expect(host.picked).toEqual(['Adam', 'Bea']);
  });

  it('keeps the focus in the box while somebody is clicked', async () => {
    const { host, box, rows } = await start();
    await userEvent.type(box, 'ad');
    await expect.poll(rows).toEqual(['Ada', 'Adam']);
    // pick() puts the focus back into the box itself, so checking the focus afterwards would miss
    // a short loss; the blur event shows it.
    const onBlur = vi.fn();
    box.addEventListener('blur', onBlur);
    await userEvent.click(page.getByText('Adam'));
    expect(host.picked).toEqual(['Adam']);
    expect(onBlur).not.toHaveBeenCalled();
  });

  // Each case meets another condition for a pick: loading empties the offered list, "adx" differs
  // from the searched "ad", and Escape leaves the results but closes the menu.
  it.each([
    ['while it still searches', ({ isLoading }: PickerHostComponent) => isLoading.set(true)],
    ['of a list for fewer letters', () => userEvent.keyboard('x')],
    ['once Escape has closed the list', () => userEvent.keyboard('{Escape}')],
  ])('picks nobody by Enter %s', async (_when, hide) => {
    const { host, box, rows } = await start();
    await userEvent.type(box, 'ad');
    await expect.poll(rows).toEqual(['Ada', 'Adam']);
    await hide(host);
    await userEvent.keyboard('{Enter}');
    expect(host.picked).toEqual([]);
  });
});
