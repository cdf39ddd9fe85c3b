// Plain JavaScript without packages, as run.mjs needs it.

/** Between npm and this process: it ends at a signal without handing it on. */
const shell = process.ppid;

/**
 * Runs a program, and ends with it. `start` answers with its process. One that ends by a fault is
 * started again if it had said, with a message, that it was there, and that was more than
 * `wellAfter` milliseconds ago: any other would only end again.
 */
export function keepRunning(start, wellAfter) {
  let child;
  let isEnding = false;

  function run() {
    let since = Infinity;
    child = start();
    child.on('message', () => (since = performance.now()));
    child.on('exit', (code) => {
      const isFault = code !== 0 && !isEnding;
      if (isFault && performance.now() - since > wellAfter) {
        console.error('The server has ended by itself, and starts again.');
        return run();
      }
      process.exit(code ?? 1);
    });
  }

  const end = () => {
    isEnding = true;
    // A second signal would break off what the child is finishing.
    if (!child.killed) child.kill('SIGTERM');
  };

  // On a full disk, lines of this process may find no room: that is no reason to end.
  process.stderr.on('error', () => {});
  run();
  // A key press of Ctrl+C reaches the child as well: let it finish in its own way.
  process.on('SIGINT', () => (isEnding = true));
  process.on('SIGTERM', end);
  if (process.env.npm_lifecycle_event) {
    setInterval(() => process.ppid === shell || end(), 500).unref();
  }
}
