/*
 * Runs JamsListStore with its real query handlers against a faked jams server. Each test starts a
 * load without awaiting it, answers the expected request, and then awaits the load before it looks
 * at the state.
 */
import { TestBed } from '@angular/core/testing';
import { GetMyJamsHandler } from '@backend/jams/jams.handlers';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { answer, provideJamsServer } from '@backend/testing/jams-server';
import { GetJamsDatesHandler } from './get-jams-dates.handler';
import { JamsListStore } from './jams-list.store';

/**
 * Negative numbers give past dates.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();

describe('JamsListStore', () => {
  function start() {
    TestBed.configureTestingModule({
      providers: [
        JamsListStore,
        provideJamsServer(),
        provideQueryBus([GetJamsDatesHandler, GetMyJamsHandler]),
      ],
    });
    return TestBed.inject(JamsListStore);
  }

  it('turns back to the last page when a filter leaves fewer, and knows of failures', async () => {
    const store = start();
    // Ten jams at nine a page make two pages, so page 3 comes back empty and the store must ask
    // again for page 2.
    store.setPage(3);
    store.setFilters({ startInterval: 'any', hasVotings: false });
    const loading = store.getJams();
    const query = 'startInterval=any&hasVotings=false&limit=9';
    await answer(`jams?page=3&${query}`, { totalItems: 10, jams: [] });
    await answer(`jams?page=2&${query}`, { totalItems: 10, jams: [{ id: 1 }] });
    await loading;
    expect([store.page(), store.maxPages(), store.jams().length]).toEqual([2, 2, 1]);

    const again = store.getJams();
    // After a failure the request has to be marked as failed and no longer as loading.
    await answer(`jams?page=2&${query}`, {}, 500);
    await again;
    expect([store.hasFailed('jams'), store.isLoading('jams')]).toEqual([true, false]);
  });

  it('puts the jams that start soon in their order, without those that have begun', async () => {
    const store = start();
    const loading = store.getStartingSoonJams();
    // Each id is also the start day, so the expected [1, 3] shows both the order and that the jam
    // of yesterday is gone.
    const jams = [3, -1, 1].map((startDay) => ({ id: startDay, startDate: inDays(startDay) }));
    await answer('jams?page=1&limit=5&startInterval=this%20month', { totalItems: 3, jams });
    await loading;
    expect(store.soonJams().map(({ id }) => id)).toEqual([1, 3]);
  });

  it('draws a calendar from the first start to the last date, and at least to today', async () => {
    const store = start();
    const loading = store.getJamsDatesChart();
    const jams = [{ id: 1, startDate: inDays(-4), endDate: inDays(-2) }];
    await answer('jams/jams-dates', { jamsDates: jams });
    await loading;
    // The last end was two days ago, yet the calendar runs on to today: four days back and today
    // make 5.
    expect(store.dateRange().length).toBe(5);

    const longer = store.getJamsDatesChart();
    const endless = { id: 2, startDate: inDays(-36_500), endDate: inDays(36_500) };
    await answer('jams/jams-dates', { jamsDates: [endless] });
    await longer;
    // A jam of two hundred years is cut to 90 days back, today and 180 days ahead.
    expect(store.dateRange().length).toBe(271);
  });
});
