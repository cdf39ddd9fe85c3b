const CONTROLS = 'a, button, input, label, select, summary, textarea';

/**
 * What a click answers often brings another control under the pointer. Whoever clicks twice would
 * use that one too, unseen: the clicks after the first one count only where that one went.
 */
export function ignoreStrayClicks(page: Document): void {
  let first: Element | null = null;
  let isStray = false;

  const press = ({ target, detail }: MouseEvent) => {
    const control = (target as Element).closest(CONTROLS);
    if (detail === 1) first = control;
    isStray = control !== first;
  };
  const click = (event: MouseEvent) => {
    // The keyboard's clicks count nothing.
    if (event.detail < 2 || !isStray) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  page.addEventListener('mousedown', press, { capture: true });
  page.defaultView!.addEventListener('click', click, { capture: true });
}
