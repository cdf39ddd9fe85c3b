import { Directive, effect, inject, input, model, output } from '@angular/core';
import { InvalidCssError } from '@kernel/errors/domain-errors';
import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';
import { readDeclarations, writeDeclarations } from '@kernel/styles/style-text';
import { ToastService } from '@kernel/toasts/toast.service';
import { AppearanceEditorStore, type AppearanceSection } from './appearance-editor.store';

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
  private readonly toasts = inject(ToastService);

  protected abstract readonly sections: readonly Section[];

  constructor() {
    effect(() => {
      if (this.store.isOpen()) this.trustedCSSEdit.set(this.look());
    });
  }

  protected abstract save(styles: LookOf<Section>): Promise<void>;

  close(): void {
    this.store.close();
    this.editorClose.emit();
  }

  setActiveTab(section: AppearanceSection): void {
    this.store.setActiveTab(section);
    this.tabChange.emit(section as Section);
  }

  updateCss(): void {
    void this.store.updateCss((styles) => this.save(styles as LookOf<Section>), {
      onSuccess: () => {
        this.toasts.success(
          $localize`:@@appearance.saved.title:Success`,
          $localize`:@@appearance.saved:Updated correctly`,
        );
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
    const texts = this.sections.map((section) => {
      const text = styles[section] || '{}';
      const css = readDeclarations(text);
      return [section, css ? writeDeclarations(css) : text];
    });
    this.store.open(Object.fromEntries(texts), offered, this.trustedCSS());
  }

  private look(): LookOf<Section> {
    return this.store.trustedCSSEdit() as LookOf<Section>;
  }
}
