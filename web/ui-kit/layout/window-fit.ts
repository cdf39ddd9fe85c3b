/** Pixels that stay free between a floating box and the edges of the window. */
export const MARGIN = 8;

/** Pixels by which a box has to move to the right, or to the left if negative, to be seen whole. */
export function shiftIntoWindow(left: number, right: number): number {
  const beyond = Math.max(0, right + MARGIN - document.documentElement.clientWidth);
  return Math.max(-beyond, MARGIN - left);
}

export function isInWindow(element: Element): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  return top >= 0 && bottom <= document.documentElement.clientHeight;
}
