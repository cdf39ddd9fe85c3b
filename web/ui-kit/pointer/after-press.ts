/** Does what moves the page: what is being pressed must not move away before it is let go. */
export function afterPress(move: () => void): void {
  const waiting = new AbortController();
  const end = () => {
    waiting.abort();
    clearInterval(look);
    move();
  };
  // A finger's pointer is up before a field is left; a button that is off hears of no mouse.
  for (const release of ['pointerup', 'mouseup']) {
    document.addEventListener(release, end, { capture: true, signal: waiting.signal });
  }
  // While a field hears that it is left, Firefox doesn't know yet what is pressed. And nobody hears
  // of the end of some presses, as a finger's on a button that is off.
  const look = setInterval(() => {
    if (!document.documentElement.matches(':active')) end();
  });
}
