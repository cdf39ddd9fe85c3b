const CONTROLS = 'a, button, input, label, select, summary, textarea';
const SWITCHES = 'summary, :is(button, [readonly])[aria-expanded]';

/** Phones count every tap as a first one. Quick ones on the next row of a list lie further apart. */
const isDoubleTap = (tap: MouseEvent, last: MouseEvent) =>
  tap.timeStamp - last.timeStamp < 400 &&
  Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY) < 15;

/**
 * What a click answers often brings another control under the pointer. Whoever clicks twice would
 * use that one too, unseen, or close again what has just opened: a quick click after another counts
 * only where that one went, and there only if it opens nothing. Where the same button comes to mean
 * something else, its template has to leave out the second one: `$event.detail > 1 || ...`.
 */
export function ignoreStrayClicks(page: Document): void {
  let before: Element | null = null;
  let last: MouseEvent | undefined;
  let isFinger = false;
  let isSecond = false;
  let isStray = false;

  const controlAt = ({ target }: Event) => (target as Element).closest(CONTROLS);
  const point = (event: PointerEvent) => {
    isFinger = event.pointerType === 'touch';
    // A disabled button hears of nothing else. Whoever presses it until it is ready means it.
    const control = controlAt(event);
    if (control?.matches(':disabled')) before = control;
  };
  const press = (event: MouseEvent) => {
    const control = controlAt(event);
    const isQuick = event.detail > 1 || (isFinger && !!last && isDoubleTap(event, last));
    // Whoever goes on after the second one means it.
    isSecond = isQuick && !isSecond;
    isStray = isQuick && (control !== before || !!control?.matches(SWITCHES));
    before = control;
    last = event;
    // The focus stays where the first one has put it.
    if (isStray) event.preventDefault();
  };
  const click = (event: MouseEvent) => {
    // The keyboard's clicks count nothing, and one that is answered late has been counted.
    if (!event.detail || !event.isTrusted) return;
    // Templates tell a second tap by it, too.
    Object.defineProperty(event, 'detail', { value: isSecond ? 2 : 1 });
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
