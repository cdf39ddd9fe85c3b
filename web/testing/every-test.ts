// Runs before the unit tests of each file.
const SECOND = 1000;
const { waitFor } = vi;

// On a busy machine pages need seconds for what they do at once elsewhere.
vi.setConfig({ testTimeout: 60 * SECOND, expect: { poll: { timeout: 15 * SECOND } } });
vi.waitFor = (callback, options = 15 * SECOND) => waitFor(callback, options);

// All files share one page: what a test spies on is itself again for the next.
afterEach(() => void vi.restoreAllMocks());
