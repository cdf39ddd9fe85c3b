/*
 * Checks the form of the values, not the values themselves, which depend on the build.
 */
import { AppConstants } from './app-constants';

describe('AppConstants', () => {
  it('knows its version and origins', () => {
    expect(AppConstants.VERSION).toMatch(/^\d+\.\d+\.\d+$/);
    expect(AppConstants.SERVER).toMatch(/^https?:\/\/[^/]+$/);
    expect(AppConstants.BUCKET).toMatch(/^https?:\/\/[^/]+$/);
  });
});
