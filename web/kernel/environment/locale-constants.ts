/**
 * Holds labels in two ways. A genre carries both languages side by side, so whoever shows it picks
 * one by `Locale`. The types of tutorials and custom fields go through `$localize` instead and
 * hold a single text, in the language the application runs in.
 */
type Locale = 'en' | 'es';

/** Labels that users see. */
export class LocaleConstants {
  /** By the name that the back end gives a genre; both languages stand in both builds. */
  static readonly GENRES: Readonly<Record<string, Readonly<Record<Locale, string>>>> = {
    all: { en: 'All genres', es: 'Todos los géneros' },
    Action: { en: 'Action', es: 'Acción' },
    VR: { en: 'VR', es: 'VR' },
    RPG: { en: 'RPG', es: 'RPG' },
    Adventure: { en: 'Adventure', es: 'Aventura' },
    Survival: { en: 'Survival', es: 'Supervivencia' },
    Platform: { en: 'Platform', es: 'Plataformas' },
    Strategy: { en: 'Strategy', es: 'Estrategia' },
    Simulation: { en: 'Simulation', es: 'Simulación' },
    Racing: { en: 'Racing', es: 'Carreras' },
    Sports: { en: 'Sports', es: 'Deportes' },
    Horror: { en: 'Horror', es: 'Terror' },
    Fighting: { en: 'Fighting', es: 'Lucha' },
    Sandbox: { en: 'Sandbox', es: 'Sandbox' },
    Shooter: { en: 'Shooter', es: 'Shooter' },
    Multiplayer: { en: 'Multiplayer', es: 'Multijugador' },
    'Open World': { en: 'Open World', es: 'Mundo Abierto' },
    Puzzle: { en: 'Puzzle', es: 'Rompecabezas' },
    Tactics: { en: 'Tactics', es: 'Tácticas' },
    Management: { en: 'Management', es: 'Gestión' },
    'Visual Novel': { en: 'Visual Novel', es: 'Novela Visual' },
    Arcade: { en: 'Arcade', es: 'Arcade' },
  };

  /**
   * The part after @@ is the id by which a translation is found, and the text behind the next
   * colon is the source text. Changing an id cuts the label off from its translations.
   */
  static readonly CODE_AND_TUTORIALS_TYPE_LOCALES = {
    video: $localize`:@@kernel.codeAndTutorials.video:Video`,
    code: $localize`:@@kernel.codeAndTutorials.code:Code`,
    text: $localize`:@@kernel.codeAndTutorials.text:Text`,
  } as const;

  /**
   * The keys are field types: `check` and `radio` are the words by which `answerControl` tells its
   * cases apart, so renaming one here alone would part label and control.
   */
  static readonly CUSTOM_FIELDS_TYPE_LOCALES = {
    input: $localize`:@@kernel.customFields.input:Input`,
    textarea: $localize`:@@kernel.customFields.textarea:Text area`,
    check: $localize`:@@kernel.customFields.check:Check`,
    radio: $localize`:@@kernel.customFields.radio:Radio Button`,
  } as const;
}
