/*
 * Checks where `loadRequested` leads, with `replace` stubbed so that no page is loaded.
 */
import { TestBed } from '@angular/core/testing';
import { PageLoader } from './page-loader';

describe('PageLoader', () => {
  // URL parsing drops tabs, so `/\t/host.example` gets past the look at the second character, and
  // only the comparison of origins sends it home.
  it.each([
    ['/en/cli-auth?code=7', '/en/cli-auth?code=7'],
    [null, '/home'],
    ['', '/home'],
    ['home', '/home'],
    ['https://host.example/', '/home'],
    ['//host.example', '/home'],
    ['/\\host.example', '/home'],
    ['/\t/host.example', '/home'],
    ['/\t/[', '/home'],
  ])('goes on only inside the site: %j', (requested, address) => {
    const pages = TestBed.inject(PageLoader);
    const load = vi.spyOn(pages, 'replace').mockReturnValue();
    pages.loadRequested(requested);
    expect(load).toHaveBeenCalledExactlyOnceWith(address);
  });
});
