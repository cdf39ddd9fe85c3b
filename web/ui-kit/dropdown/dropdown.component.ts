/*
 * Keeps one chosen value and shows the label of the option that holds it. Opening renders the
 * list, places it at the button and makes the selected entry the active one. Arrow keys and typed
 * letters move only `activeIndex`; the value follows when `setValue` runs. Keys take two paths:
 * `steer` handles the control keys, while `handleKeyboardEvent` hears the whole document and
 * collects letters in `searchTerm`. Both ask `isTyping` whether a space continues a word.
 */
import {
  ChangeDetectorRef,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { LucideCheck, LucideChevronDown } from '@ui-kit/icons';
import { ClickOutsideDirective } from '@ui-kit/directives/click-outside.directive';
import { ValueWidget } from '@ui-kit/forms/value-widget';
import { drawFocus } from '@ui-kit/layout/focus';
import { showPopUp } from '@ui-kit/layout/pop-up';

export interface DropdownOption<T = unknown> {
  readonly label: string;
  readonly value: T;
}

/** In milliseconds: letters that follow each other sooner belong to one word. */
const TYPING_PAUSE = 1000;

/**
 * Counts the dropdowns made so far, so that each one's list has an id of its own.
 */
let lists = 0;

/** Chooses one value from a list of labelled options. */
@Component({
  selector: 'qg-dropdown',
  imports: [ClickOutsideDirective, LucideCheck, LucideChevronDown],
  host: {
    '[style.width]': 'width()',
    '[style.--input]': 'inputColor()',
    '[style.--input-hover]': 'inputHoverColor()',
    '[style.--items]': 'itemsColor()',
    '[style.--items-hover]': 'itemsHoverColor()',
    '(document:keydown)': 'handleKeyboardEvent($event)',
  },
  templateUrl: './dropdown.component.html',
  styleUrl: './dropdown.component.css',
})
export class DropdownComponent<T = unknown> extends ValueWidget<T | undefined> {
  readonly placeholder = input('Select option');
  readonly inputColor = input('#a0a0a026');
  readonly inputHoverColor = input('#a0a0a052');
  readonly itemsColor = input('#a0a0a026');
  readonly itemsHoverColor = input('#a0a0a052');
  readonly width = input<string>();
  readonly data = input<readonly DropdownOption<T>[]>([]);
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<T>();

  readonly value = model<T>();
  readonly selectedLabel = computed(() => this.data()[this.selectedIndex()]?.label);
  readonly isOpen = signal(false);

  /**
   * Compared with `===`: the number 2 doesn't match the string '2', and an object matches only
   * itself. It is -1 when no option fits, which leaves `selectedLabel` undefined.
   */
  protected readonly selectedIndex = computed(() =>
    this.data().findIndex(({ value }) => value === this.value()),
  );
  /** The entry that Enter chooses. */
  protected readonly activeIndex = signal(-1);
  protected readonly listId = `dropdown-list-${++lists}`;
  protected readonly activeId = computed(() =>
    this.isOpen() && this.activeIndex() >= 0 ? `${this.listId}-${this.activeIndex()}` : null,
  );
  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');
  private readonly place = viewChild<ElementRef<HTMLElement>>('place');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly view = inject(ChangeDetectorRef);
  private searchTerm = '';
  private lastLetterAt = 0;

  toggleDropdown(): void {
    if (this.isOpen()) this.close();
    else this.open();
  }

  open(): void {
    this.searchTerm = '';
    this.isOpen.set(true);
    // Renders the opened list at once, for the lines below need `place` and the entries on the
    // page.
    this.view.detectChanges();
    const button = this.button().nativeElement;
    drawFocus(button, button);
    showPopUp(this.place()!.nativeElement, button, 'left');
    this.activate(this.selectedIndex());
  }

  close(): void {
    this.isOpen.set(false);
  }

  setValue({ value }: DropdownOption<T>): void {
    this.value.set(value);
    // Emitted even if the value is the same as before, which the model alone wouldn't tell.
    this.change.emit(value);
    this.touch.emit();
    this.close();
  }

  /** What is typed anywhere scrolls the open list to the first entry that starts with it. */
  protected handleKeyboardEvent(event: KeyboardEvent): void {
    // Asked before `lastLetterAt` moves, or the pause would measure zero.
    const isTyping = this.isTyping(event);
    // Names such as Enter are longer than one character and drop out; a space counts only within a
    // word.
    if (!this.isOpen() || !(isTyping ? /^.$/u : /^\S$/u).test(event.key)) return;

    this.searchTerm = (isTyping ? this.searchTerm : '') + event.key.toUpperCase();
    this.lastLetterAt = event.timeStamp;
    // The first entry is often no choice but a title: "Select country".
    const found = this.data().findIndex(
      ({ label }, index) => index > 0 && label.toUpperCase().startsWith(this.searchTerm),
    );
    // The failed letter stays in the term: after S7, an A within the second searches for S7A and
    // fails too.
    if (found < 0) return;

    this.activeIndex.set(found);
    const list = this.list()!.nativeElement;
    list.scrollTop = (list.children[found] as HTMLElement).offsetTop - 10;
  }

  protected steer(event: KeyboardEvent): void {
    const last = this.data().length - 1;
    // With nothing active this is -1, from which either arrow leads to entry 0 of a filled list.
    const active = this.activeIndex();
    const acts: Record<string, () => void> = this.isOpen()
      ? {
          ArrowDown: () => this.activate(Math.min(active + 1, last)),
          ArrowUp: () => this.activate(Math.max(active - 1, 0)),
          Home: () => this.activate(0),
          End: () => this.activate(last),
          Enter: () => this.choose(active),
          // Between two words it belongs to what is searched for.
          ' ': () => this.isTyping(event) || this.choose(active),
          Escape: () => this.close(),
        }
      : { ArrowDown: () => this.open(), ArrowUp: () => this.open() };
    const act = acts[event.key];
    if (act) {
      // Without this, Enter would also click the focused button and toggle the list again.
      event.preventDefault();
      act();
    } else if (event.key === 'Tab') this.close();
  }

  private isTyping({ timeStamp }: KeyboardEvent): boolean {
    return this.searchTerm !== '' && timeStamp - this.lastLetterAt < TYPING_PAUSE;
  }

  private choose(index: number): void {
    const option = this.data()[index];
    // At -1 there is no option, so Enter with nothing active closes the list and leaves the value
    // alone.
    if (option) this.setValue(option);
    else this.close();
  }

  private activate(index: number): void {
    this.activeIndex.set(index);
    // For -1 no child is found and nothing scrolls.
    this.list()?.nativeElement.children[index]?.scrollIntoView({ block: 'nearest' });
  }
}
