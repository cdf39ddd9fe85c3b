import { MARGIN, shiftIntoWindow } from './window-fit';

/**
 * Shows a box in the top layer, where nothing cuts it off. Its styles hang it from its control; in
 * browsers that can't do that yet, they take its place and the control's width from here.
 */
export function showPopUp(box: HTMLElement, control: Element, side: 'left' | 'right'): void {
  box.showPopover();
  if (CSS.supports('anchor-name: --control')) return;

  const { top, right, bottom, left, width } = control.getBoundingClientRect();
  // It scrolls with the page: what doesn't fit into the window can be reached.
  box.style.setProperty('--position', 'absolute');
  box.style.setProperty('--control-width', `${width}px`);

  const { clientWidth, clientHeight } = document.documentElement;
  const start = side === 'left' ? left : right - box.offsetWidth;
  const shift = shiftIntoWindow(start, start + box.offsetWidth);
  const place = { top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' };
  const needed = box.offsetHeight + MARGIN;
  const room = clientHeight - bottom;
  // Nobody can scroll to what lies above the beginning of the page.
  if (needed > room && top >= room && top + scrollY >= needed) {
    place.bottom = `${clientHeight - top - scrollY}px`;
  } else {
    place.top = `${bottom + scrollY}px`;
  }
  if (side === 'left') place.left = `${left + shift}px`;
  else place.right = `${clientWidth - right - shift}px`;
  box.style.setProperty('--place', Object.values(place).join(' '));
}
