import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { ProfileSection } from '@kernel/ports/account.service';
import type { EventSection } from '@kernel/ports/events.service';
import type { GameSection } from '@kernel/ports/games.service';
import type { JamSection } from '@kernel/ports/jams.service';
import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import { readDeclarations, writeDeclarations } from '@kernel/styles/style-text';
import {
  type BasicStyles,
  type StyleName,
  conflicts,
  initialStyle,
  readBasicStyles,
  writeBasicStyle,
} from '../basic-styles/basic-styles';

/** The key of a part of a page that has styles of its own. */
export type AppearanceSection = ProfileSection | GameSection | JamSection | EventSection;

/** The declarations of each section of a page. */
export type Look = Readonly<Record<string, CssDeclarations>>;

interface AppearanceEditorState {
  readonly isOpen: boolean;
  /** The sections that can be styled now. */
  readonly sections: readonly AppearanceSection[];
  readonly activeTab: AppearanceSection;
  readonly isAdvanced: boolean;
  readonly state: 'idle' | 'loading';
  /** The style text of each section, also of those that are not offered now. */
  readonly advancedCss: AppearanceStyles;
  readonly basicCss: Readonly<Record<string, BasicStyles>>;
  /** What the page shows meanwhile: the last valid styles of each section. */
  readonly trustedCSSEdit: Look;
  /** Why the text of a section is refused. */
  readonly refusals: Readonly<Record<string, string>>;
}

/** The styles of one page while its owner changes them. */
export const AppearanceEditorStore = signalStore(
  withState<AppearanceEditorState>({
    isOpen: false,
    sections: [],
    activeTab: 'background',
    isAdvanced: false,
    state: 'idle',
    advancedCss: {},
    basicCss: {},
    trustedCSSEdit: {},
    refusals: {},
  }),

  withComputed(({ activeTab, advancedCss, basicCss, trustedCSSEdit, refusals }) => ({
    basicStyles: computed(() => basicCss()[activeTab()] ?? {}),
    /** The styles as written; where that makes no sense, those that made sense last. */
    activeCss: computed(
      () =>
        readDeclarations(advancedCss()[activeTab()] ?? '{}') ?? trustedCSSEdit()[activeTab()] ?? {},
    ),
    /** What is wrong in the section at hand, or else in another one. */
    messageCSS: computed(
      () => refusals()[activeTab()] || Object.values(refusals()).find(Boolean) || '',
    ),
  })),

  withMethods((store, css = inject(CssValidationService)) => {
    const refuse = (section: AppearanceSection, message: string) =>
      patchState(store, ({ refusals }) => ({ refusals: { ...refusals, [section]: message } }));

    const write = (section: AppearanceSection, text: string) =>
      patchState(store, ({ advancedCss }) => ({
        advancedCss: { ...advancedCss, [section]: text },
      }));

    const setBasicStyles = (section: AppearanceSection, styles: BasicStyles) =>
      patchState(store, ({ basicCss }) => ({ basicCss: { ...basicCss, [section]: styles } }));

    /** Shows the section's text on the page if it may be shown. */
    async function getTrustedCSS(section: AppearanceSection): Promise<CssDeclarations | undefined> {
      const text = store.advancedCss()[section]!;
      const [trusted, message] = await css.getTrustedCSS(text).then(
        (trusted) => [trusted, ''] as const,
        (message: string) => [undefined, message] as const,
      );
      // Texts with pictures take longer; by then there may be a newer one.
      if (text !== store.advancedCss()[section]) return undefined;

      refuse(section, message);
      if (trusted) {
        patchState(store, ({ trustedCSSEdit }) => ({
          trustedCSSEdit: { ...trustedCSSEdit, [section]: trusted },
        }));
      }
      return trusted;
    }

    /** Makes the section's forms say what its text does. */
    async function patchBasicCssForm(section: AppearanceSection): Promise<void> {
      const trusted = await getTrustedCSS(section);
      if (trusted) setBasicStyles(section, readBasicStyles(trusted));
    }

    return {
      /** `trustedCSS` is what the page shows now. */
      open(
        advancedCss: AppearanceStyles,
        sections: readonly AppearanceSection[],
        trustedCSS: Look,
      ): void {
        patchState(store, {
          isOpen: true,
          sections: sections.toSorted(),
          advancedCss,
          basicCss: {},
          trustedCSSEdit: trustedCSS,
          refusals: {},
        });
        for (const section of sections) void patchBasicCssForm(section);
      },

      close: () => patchState(store, { isOpen: false }),

      setActiveTab: (activeTab: AppearanceSection) => patchState(store, { activeTab }),

      toggleAdvancedMode: () =>
        patchState(store, ({ isAdvanced }) => ({ isAdvanced: !isAdvanced })),

      /** The forms follow what the user writes. */
      setAdvancedCss(text: string): void {
        write(store.activeTab(), text);
        void patchBasicCssForm(store.activeTab());
      },

      /** Adds, changes or, without a value, removes a form of the section at hand. */
      parseBasicCss(change: BasicStyles): void {
        const section = store.activeTab();
        const styles = { ...store.basicStyles(), ...change };
        const css = Object.keys(change).reduce(
          (css, name) => writeBasicStyle(css, name as StyleName, styles),
          store.activeCss(),
        );
        setBasicStyles(section, styles);
        write(section, writeDeclarations(css));
        void getTrustedCSS(section);
      },

      /** Sends all sections with `save`; nothing as long as one of them is no JSON. */
      async updateCss(save: (styles: Look) => Promise<void>, hooks: Hooks): Promise<void> {
        const styles = Object.entries(store.advancedCss()).map(
          ([section, text]) => [section, readDeclarations(text)] as const,
        );
        if (styles.some(([, css]) => !css)) return;

        patchState(store, { state: 'loading' });
        const [, failure] = await toResultPair(save(Object.fromEntries(styles) as Look));
        if (failure) hooks.onError(failure);
        else hooks.onSuccess();
        patchState(store, { state: 'idle' });
      },
    };
  }),

  withMethods((store) => ({
    addBasicStyle: (name: StyleName) => store.parseBasicCss(initialStyle(name)),
    removeCssSection: (name: StyleName) => store.parseBasicCss({ [name]: undefined }),
    /** Whether the form gives way to what the section's text says. */
    isDisabled: (name: StyleName) => conflicts(name, store.activeCss()),
  })),
);
