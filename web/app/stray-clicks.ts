const CONTROLS = 'a, button, input, label, select, summary, textarea';
const SWITCHES = 'summary, :is(button, [readonly])[aria-expanded]';

/** Phones count every tap as a first one. Quick ones on the next row of a list lie further apart. */
const isDoubleTap = (tap: MouseEvent, last: MouseEvent) =>
  tap.timeStamp - last.timeStamp < 400 &&
  Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY) < 15;

/**
 * What a click answers often brings another control under the pointer. Whoever clicks twice would
 * use that one too, unseen, or close again what has just opened: the clicks after the first one
 * count only where that one went, and there only if it opens nothing. Where the same button comes
 * to mean something else, its template has to leave them out: `$event.detail > 1 || ...`.
 */
export function ignoreStrayClicks(page: Document): void {
  let first: Element | null = null;
  let last: MouseEvent | undefined;
  let isFinger = false;
  let isAgain = false;
  let isStray = false;

  const controlAt = ({ target }: Event) => (target as Element).closest(CONTROLS);
  const point = (event: PointerEvent) => {
    isFinger = event.pointerType === 'touch';
    // A disabled button hears of nothing else. Whoever presses it until it is ready means it.
    const control = controlAt(event);
    if (control?.matches(':disabled')) first = control;
  };
  const press = (event: MouseEvent) => {
    const control = controlAt(event);
    isAgain = event.detail > 1 || (isFinger && !!last && isDoubleTap(event, last));
    if (!isAgain) first = control;
    last = event;
    isStray = control !== first || !!(isAgain && control?.matches(SWITCHES));
    // The focus stays where the first one has put it.
    if (isStray) event.preventDefault();
  };
  const click = (event: MouseEvent) => {
    // The keyboard's clicks count nothing.
    if (!event.detail) return;
    // Templates tell a second tap by it, too.
    if (isAgain) Object.defineProperty(event, 'detail', { value: 2 });
    isAgain = false;
    if (!isStray) return;
    // A screen reader may click without a press before it.
    isStray = false;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  page.addEventListener('pointerdown', point, { capture: true });
  page.addEventListener('mousedown', press, { capture: true });
  page.defaultView!.addEventListener('click', click, { capture: true });
}
