/** Does what moves the page: what is being pressed must not move away before it is let go. */
export function afterPress(move: () => void): void {
  if (!document.documentElement.matches(':active')) return move();
  document.addEventListener('mouseup', move, { once: true, capture: true });
}
