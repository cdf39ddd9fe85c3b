/*
 * Backs the panel in which a page's sections are restyled. It takes the texts of the sections as
 * an input and only reports the choice of a tab, saving and leaving as outputs; the component
 * around it has to act on them. What is being edited sits in the injected AppearanceEditorStore,
 * from whose basicStyles two lists are computed: the kinds of style still absent and those
 * present. Both follow the store by themselves.
 */
import {
  Component,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideInfo, LucidePlus, LucideTrash2 } from '@ui-kit/icons';
import { LucideMoveVertical } from '@ui-kit/icons/tool-icons';
import { ResizeDirective } from '@ui-kit/directives/resize.directive';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import type { StyleName } from '../basic-styles/basic-styles';
import { AppearanceEditorStore, type AppearanceSection } from '../editor/appearance-editor.store';
import { BackgroundBoxComponent } from './boxes/background-box.component';
import { BorderBoxComponent } from './boxes/border-box.component';
import { ShadowBoxComponent } from './boxes/shadow-box.component';
import { TextBoxComponent } from './boxes/text-box.component';

/** How the panel speaks of one section of a page. */
export interface SectionTexts {
  readonly label: string;
  /** Above the section's advanced styles, if it is not the label. */
  readonly heading?: string;
  readonly placeholder: string;
  readonly rows?: number;
}

interface Box {
  readonly name: StyleName;
  readonly title: string;
}

const BACKGROUND: Box = {
  name: 'background',
  title: $localize`:@@appearance.background:Background`,
};
const BORDER: Box = { name: 'border', title: $localize`:@@appearance.border:Border` };
const SHADOW: Box = { name: 'shadow', title: $localize`:@@appearance.shadow:Shadow` };
const TEXT: Box = { name: 'text', title: $localize`:@@appearance.text:Text Styles` };

/** The strip at the bottom of the window in which a page is restyled, section by section. */
@Component({
  selector: 'app-appearance-panel',
  imports: [
    BackgroundBoxComponent,
    BorderBoxComponent,
    LucideInfo,
    LucideMoveVertical,
    LucidePlus,
    LucideTrash2,
    ResizeDirective,
    RouterLink,
    ShadowBoxComponent,
    TextBoxComponent,
    TooltipDirective,
  ],
  templateUrl: './appearance-panel.component.html',
  styleUrl: './appearance-panel.component.css',
})
export class AppearancePanelComponent {
  /**
   * Keyed by plain strings, so the compiler does not notice here if a section has no texts.
   */
  readonly cssEditionLocales = input.required<Readonly<Record<string, SectionTexts>>>();
  readonly tabSelect = output<AppearanceSection>();
  readonly save = output<void>();
  readonly leave = output<void>();

  protected readonly store = inject(AppearanceEditorStore);
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');
  /**
   * With only a border in basicStyles this gives background, shadow and text, in that order.
   */
  protected readonly missing = computed(() =>
    [BACKGROUND, BORDER, SHADOW, TEXT].filter(({ name }) => !this.store.basicStyles()[name]),
  );
  /**
   * Covers the same four kinds as the list above, so each kind is in exactly one of them, but the
   * order differs: shadow and background together come out as shadow, then background.
   */
  protected readonly present = computed(() =>
    [BORDER, TEXT, SHADOW, BACKGROUND].filter(({ name }) => this.store.basicStyles()[name]),
  );

  /**
   * The required view query throws until the panel's element is rendered, hence the wait before it
   * is read.
   */
  constructor() {
    // Whoever works with the keyboard goes on here.
    afterNextRender(() => this.panel().nativeElement.focus({ preventScroll: true }));
  }
}
