// On a busy machine pages need seconds for what they do at once elsewhere.
const SECOND = 1000;
const { waitFor } = vi;

vi.setConfig({ testTimeout: 60 * SECOND, expect: { poll: { timeout: 15 * SECOND } } });
vi.waitFor = (callback, options = 15 * SECOND) => waitFor(callback, options);
