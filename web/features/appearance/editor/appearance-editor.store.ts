import { computed, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { InvalidCssError } from '@kernel/errors/domain-errors';
import { OthersChanges } from '@kernel/forms/others-changes';
import { changedFields, fieldsIn } from '@kernel/forms/changed-fields';
import { RecordForm } from '@kernel/forms/record-form';
import type { AppearanceStyles, CssDeclarations } from '@kernel/records/appearance';
import { isBannedCss } from '@kernel/styles/banned-css';
import { CssValidationService } from '@kernel/styles/css-validation.service';
import type {
  EventSection,
  GameSection,
  JamSection,
  ProfileSection,
} from '@kernel/styles/page-sections';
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
  /** Those texts as they are stored, as far as the editor knows. */
  readonly stored: AppearanceStyles;
  readonly basicCss: Readonly<Record<string, BasicStyles>>;
  /** What the page shows meanwhile: the last valid styles of each section. */
  readonly trustedCSSEdit: Look;
  /** Why the text of a section is refused. */
  readonly refusals: Readonly<Record<string, string>>;
}

/** The texts as they are stored, however they were written. */
export const tidyTexts = (texts: AppearanceStyles): AppearanceStyles =>
  Object.fromEntries(
    Object.entries(texts).map(([section, text]) => {
      const css = readDeclarations(text);
      return [section, css ? writeDeclarations(css) : text];
    }),
  );

const changedTexts = (now: AppearanceStyles, before: AppearanceStyles) =>
  changedFields(tidyTexts(now), tidyTexts(before)) as AppearanceStyles;

interface Saving {
  /** The style texts as they are stored by now: somebody else may have changed them. */
  readonly read: () => Promise<AppearanceStyles>;
  readonly save: (look: Look) => Promise<void>;
}

/** Nothing when one of the texts is no JSON. */
function toLook(texts: AppearanceStyles): Look | undefined {
  const styles = Object.entries(texts).map(
    ([section, text]) => [section, readDeclarations(text)] as const,
  );
  return styles.every(([, css]) => css) ? (Object.fromEntries(styles) as Look) : undefined;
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
    stored: {},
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

  withMethods((store, css = inject(CssValidationService), others = inject(OthersChanges)) => {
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

    /** Takes over texts that were written elsewhere. */
    function setTexts(texts: AppearanceStyles): void {
      for (const [section, text] of Object.entries(texts)) {
        write(section as AppearanceSection, text);
        void patchBasicCssForm(section as AppearanceSection);
      }
    }

    /** Whether pages would leave out a whole section because of a picture that nobody can load. */
    async function lacksPicture(texts: AppearanceStyles): Promise<boolean> {
      const allowed = Object.values(texts).filter(
        (text) => !Object.keys(readDeclarations(text) ?? {}).some(isBannedCss),
      );
      const checks = allowed.map((text) =>
        css.getTrustedCSS(text).then(
          () => false,
          () => true,
        ),
      );
      return (await Promise.all(checks)).includes(true);
    }

    /** What was sent last. Until an answer comes, it may be stored or not. */
    let unheard: AppearanceStyles = {};

    /** The texts to save: where the user has changed nothing, what is stored by now stays. */
    function mergeWith(stored: AppearanceStyles): AppearanceStyles | undefined {
      const form = new RecordForm(
        Object.fromEntries(
          Object.entries(store.stored()).map(([section, text]) => [
            section,
            new FormControl(text, { nonNullable: true }),
          ]),
        ),
      );
      form.patchValue(tidyTexts(store.advancedCss()));
      form.send(unheard);
      if (!others.mayReplace(form, stored)) return undefined;
      unheard = form.changes() as AppearanceStyles;
      return form.getRawValue();
    }

    /** What the user has written and not saved. */
    const changes = (): AppearanceStyles =>
      store.isOpen() ? changedTexts(store.advancedCss(), store.stored()) : {};

    return {
      setTexts,
      changes,

      /** What was stored in place of that. */
      before: () => fieldsIn(store.stored(), changes()),

      /** Takes over what was stored when the user wrote the texts. */
      settle: (texts: AppearanceStyles) =>
        patchState(store, ({ stored }) => ({ stored: { ...stored, ...texts } })),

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
          stored: advancedCss,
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
      async updateCss({ read, save }: Saving, { onSuccess, onError }: Hooks): Promise<void> {
        if (!toLook(store.advancedCss())) return;

        const saveMerged = async () => {
          if (await lacksPicture(changedTexts(store.advancedCss(), store.stored()))) {
            throw new InvalidCssError();
          }
          const stored = await read();
          const texts = mergeWith(stored);
          const look = texts && toLook(texts);
          if (!look) return false;
          patchState(store, { stored });
          setTexts(changedTexts(texts, store.advancedCss()));
          await save(look);
          unheard = {};
          patchState(store, { stored: texts });
          return true;
        };
        patchState(store, { state: 'loading' });
        const [isSaved, failure] = await toResultPair(saveMerged());
        if (failure) onError(failure);
        else if (isSaved) onSuccess();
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
