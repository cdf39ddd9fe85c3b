type Field = HTMLInputElement | HTMLTextAreaElement;

/** The property that holds what was entered, and the one that tells what the page came with. */
const partsOf = ({ type }: Field) =>
  type === 'checkbox' || type === 'radio'
    ? ({ entry: 'checked', drawn: 'defaultChecked', read: Boolean } as const)
    : ({ entry: 'value', drawn: 'defaultValue', read: String } as const);

const fieldsOf = (page: HTMLElement) => [...page.querySelectorAll<Field>('input, textarea')];

function isChanged(field: Field): boolean {
  const { entry, drawn } = partsOf(field);
  return Reflect.get(field, entry) !== Reflect.get(field, drawn);
}

function enter(field: Field, text: string): void {
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * A page that comes to life sets its fields to what they begin with. Until it is done, they keep
 * what a visitor has entered meanwhile.
 */
export class EarlyEntries {
  private readonly fields: readonly Field[];

  constructor(page: HTMLElement) {
    this.fields = fieldsOf(page);
    for (const field of this.fields) this.hold(field);
  }

  release(): void {
    for (const field of this.fields) {
      Reflect.deleteProperty(field, partsOf(field).entry);
      // What the browser has filled in by itself is news to the form.
      if (field.matches('.ng-pristine') && isChanged(field)) enter(field, field.value);
    }
  }

  private hold(field: Field): void {
    const { entry, drawn, read } = partsOf(field);
    const kind = Object.getPrototypeOf(field);
    Object.defineProperty(field, entry, {
      configurable: true,
      get: () => Reflect.get(kind, entry, field),
      set: (value) => {
        if (read(value ?? '') !== Reflect.get(field, drawn)) Reflect.set(kind, entry, value, field);
      },
    });
  }
}

const nameOf = (element: Element): string | null | undefined =>
  element.id ||
  element.getAttribute('aria-label') ||
  (element.closest('label') ?? element).textContent;

/** The kind of component that the element stands in: two of them may have a button of one name. */
function partOf({ parentElement }: Element): string | undefined {
  const isComponent = !parentElement || parentElement.localName.includes('-');
  return isComponent ? parentElement?.localName : partOf(parentElement);
}

/** The same element in another page that has it too. */
export function sameIn<Kind extends HTMLElement>(
  to: HTMLElement,
  from: HTMLElement,
  element: Kind,
) {
  const [name, part] = [nameOf(element), partOf(element)];
  const isAlike = (other: Element) => nameOf(other) === name && partOf(other) === part;
  const alike = (page: HTMLElement) =>
    [...page.querySelectorAll<Kind>(element.localName)].filter(isAlike);
  return alike(to)[alike(from).indexOf(element)];
}

/** One page takes the place of another: what was entered there goes along, and so does the focus. */
export function carryEntries(from: HTMLElement, to: HTMLElement): void {
  const focused = from.querySelector<Field>(':focus');
  for (const field of fieldsOf(from).filter(isChanged)) {
    const own = sameIn(to, from, field);
    if (!own) continue;
    if (partsOf(field).entry === 'value') enter(own, field.value);
    // Nobody clicks a radio button to free it.
    else if (field.type === 'checkbox' || field.matches(':checked')) own.click();
  }
  const own = focused && sameIn(to, from, focused);
  own?.focus({ preventScroll: true });
  if (focused?.selectionStart) own?.setSelectionRange(focused.selectionStart, focused.selectionEnd);
}
