import {
  Directive,
  Injector,
  afterNextRender,
  effect,
  inject,
  input,
  model,
  output,
  untracked,
} from '@angular/core';
import { Router } from '@angular/router';
import { InvalidCssError } from '@kernel/errors/domain-errors';
import { lookAfter } from '@kernel/forms/typed-work';
import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import {
  AppearanceEditorStore,
  type AppearanceSection,
  type Look,
  tidyTexts,
} from './appearance-editor.store';

export type LookOf<Section extends AppearanceSection> = Readonly<Record<Section, CssDeclarations>>;

/**
 * What the appearance editors of all kinds of pages share. The page draws itself with
 * `trustedCSSEdit` while the editor is open, and with `trustedCSS` otherwise.
 */
@Directive()
export abstract class AppearanceEditor<Section extends AppearanceSection> {
  readonly trustedCSS = input.required<LookOf<Section>>();
  readonly trustedCSSEdit = model.required<LookOf<Section>>();
  /** The styles that have been saved. */
  readonly appearanceSave = output<LookOf<Section>>();
  readonly tabChange = output<Section>();
  readonly editorClose = output<void>();

  protected readonly store = inject(AppearanceEditorStore);
  private readonly injector = inject(Injector);
  private readonly toasts = inject(ToastService);
  /** Other texts are written on the same pages. */
  private readonly typed = lookAfter(
    {
      changes: () => this.store.changes(),
      patchValue: (texts: AppearanceStyles) => this.store.setTexts(texts),
      record: this.store,
    },
    { place: `${inject(Router).url.split(/[?#]/)[0]} appearance` },
  );

  protected abstract readonly sections: readonly Section[];

  constructor() {
    effect(() => {
      if (!this.store.isOpen()) return;
      const look = this.look();
      untracked(() => this.restyle(() => this.trustedCSSEdit.set(look)));
    });
  }

  /** The styles as they are stored by now. */
  protected abstract read(): Promise<AppearanceStyles>;
  protected abstract save(styles: LookOf<Section>): Promise<void>;

  close(): void {
    this.store.close();
    this.restyle(() => this.editorClose.emit());
  }

  setActiveTab(section: AppearanceSection): void {
    this.store.setActiveTab(section);
    this.tabChange.emit(section as Section);
  }

  updateCss(): void {
    const saving = {
      read: async () => this.textsOf(await this.read()),
      save: (styles: Look) => this.save(styles),
    };
    void this.store.updateCss(saving, {
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@appearance.saved:Updated correctly`);
        this.appearanceSave.emit(this.look());
      },
      onError: (error) => {
        if (error instanceof InvalidCssError) {
          this.toasts.error(
            $localize`:@@appearance.invalid.title:Invalid CSS`,
            $localize`:@@appearance.invalid:The CSS you tried to save is not valid`,
          );
        } else this.toasts.failure(error);
      },
    });
  }

  protected show(styles: AppearanceStyles, offered: readonly Section[] = this.sections): void {
    this.store.open(this.textsOf(styles), offered, this.trustedCSS());
    this.typed.restore();
  }

  /**
   * Pages write only the declarations that differ, but `border` and `border-top` also speak for each
   * other: the page takes off the old styles first, before anybody sees it.
   */
  private restyle(dress: () => void): void {
    const plain = Object.fromEntries(this.sections.map((section) => [section, {}]));
    this.trustedCSSEdit.set(plain as LookOf<Section>);
    afterNextRender(dress, { injector: this.injector });
  }

  private textsOf(styles: AppearanceStyles): AppearanceStyles {
    return tidyTexts(
      Object.fromEntries(this.sections.map((section) => [section, styles[section] || '{}'])),
    );
  }

  private look(): LookOf<Section> {
    return this.store.trustedCSSEdit();
  }
}
