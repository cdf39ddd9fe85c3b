/**
 * Whether the focus goes on to another part of the page. It doesn't when a click inside the box
 * gives it to what holds the box, as browsers do where nothing in it takes the focus.
 */
export function leaves(focused: EventTarget | null, box: Node): boolean {
  const next = focused as Node | null;
  return !!next && !box.contains(next) && !next.contains(box);
}

/**
 * Has the keys go to what a button opens: Safari leaves the focus where it was when a button is
 * clicked, or gives it to the page's whole content. Copying a text would scroll there.
 */
export function drawFocus(button: HTMLElement | null, box: Node): void {
  if (!box.contains(document.activeElement)) button?.focus();
}
