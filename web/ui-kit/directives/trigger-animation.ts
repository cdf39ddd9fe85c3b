/** Points an element out by letting it glow for a moment. What is not on the page stays dark. */
export function triggerAnimation(element: Element | null): void {
  element?.classList.add('blink');
  setTimeout(() => element?.classList.remove('blink'), 600);
}
