import { MARGIN, isInWindow, shiftIntoWindow } from './window-fit';

/** Whether the box is whole, and above its control only if there may be too little room below. */
function hangsWell(box: HTMLElement, control: Element): boolean {
  const { top, bottom } = control.getBoundingClientRect();
  const isAbove = box.getBoundingClientRect().bottom <= top;
  const half = document.documentElement.clientHeight / 2;
  return isInWindow(box) && !(isAbove && bottom < half && box.offsetHeight + MARGIN < half);
}

/** What a box gets from here. */
const OWN_PLACE = [
  'position-area',
  'position-try-fallbacks',
  '--position',
  '--control-width',
  '--place',
] as const;

/**
 * Shows a box in the top layer, where nothing cuts it off. Its styles hang it from its control. In
 * browsers that can't do that yet, or that lose the control once the page has scrolled, as Safari's
 * engine does, it takes its place and the control's width from here.
 */
export function showPopUp(box: HTMLElement, control: Element, side: 'left' | 'right'): void {
  // What it was given the last time would hold it there.
  for (const name of OWN_PLACE) box.style.removeProperty(name);
  box.showPopover();
  const hangs = CSS.supports('anchor-name: --control');
  if (hangs && (hangsWell(box, control) || !isInWindow(control))) return;

  const { top, right, bottom, left, width } = control.getBoundingClientRect();
  box.style.setProperty('position-area', 'none');
  box.style.setProperty('position-try-fallbacks', 'none');
  // It scrolls with the page, as its control does.
  box.style.setProperty('--position', 'absolute');
  box.style.setProperty('--control-width', `${width}px`);

  const { clientWidth, clientHeight } = document.documentElement;
  const start = side === 'left' ? left : right - box.offsetWidth;
  const shift = shiftIntoWindow(start, start + box.offsetWidth);
  const place = { top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' };
  const height = box.offsetHeight + MARGIN;
  if (height <= clientHeight - bottom) {
    place.top = `${bottom + scrollY}px`;
  } else if (height <= top) {
    // Counted from the first window, or, as Firefox does for what has hung, from the page's end.
    box.style.setProperty('--place', 'auto auto 0 auto');
    const end = box.getBoundingClientRect().bottom + parseFloat(getComputedStyle(box).marginBottom);
    place.bottom = `${end - top}px`;
  } else {
    place.top = `${Math.max(0, clientHeight - height - MARGIN) + scrollY}px`;
  }
  if (side === 'left') place.left = `${left + shift}px`;
  else place.right = `${clientWidth - right - shift}px`;
  box.style.setProperty('--place', Object.values(place).join(' '));
}
