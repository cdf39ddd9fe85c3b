/*
 * Gathers in one class the values settled by the build and the tables that other modules own. Some
 * fields pass such a table on as it is, others derive a lookup from it once, when the class is
 * evaluated. Static fields are set from top to bottom, so a derived one has to stand below its
 * source.
 */
import { version } from '../../../package.json';
import { ENGINES } from '../games/engines';
import { BANNED_CSS } from '../styles/banned-css';
import { environment } from './environment';
import { LocaleConstants } from './locale-constants';

/** The fixed values and tables that the whole application reads. */
export class AppConstants {
  static readonly SERVER = environment.SERVER;
  /**
   * An origin without a trailing slash, so callers write the slash themselves, as in
   * `${AppConstants.BUCKET}/games/...`.
   */
  static readonly BUCKET = environment.BUCKET_ENDPOINT;
  static readonly SOCKET_ENDPOINT = environment.SOCKET_ENDPOINT;
  static readonly VERSION = version;

  /** Property names and at-rules that user styles may not set. */
  static readonly BANNED_CSS = BANNED_CSS;

  /** `value` is the language's name for the syntax highlighter. */
  static readonly PROGRAMMING_LANGUAGES: readonly { label: string; value: string }[] = [
    { label: 'BASIC', value: 'basic' },
    { label: 'C++', value: 'cpp' },
    { label: 'C#', value: 'csharp' },
    { label: 'C', value: 'c' },
    { label: 'Dart', value: 'dart' },
    { label: 'GameMaker Language', value: 'gml' },
    { label: 'GDScript', value: 'gdscript' },
    { label: 'Go', value: 'go' },
    { label: 'Haxe', value: 'haxe' },
    { label: 'HTML (Markup)', value: 'markup' },
    { label: 'Java', value: 'java' },
    { label: 'Julia', value: 'julia' },
    { label: 'Javascript', value: 'js' },
    { label: 'Kotlin', value: 'kt' },
    { label: 'Lua', value: 'lua' },
    { label: 'PHP', value: 'php' },
    { label: 'Python', value: 'py' },
    { label: 'Ruby', value: 'rb' },
    { label: 'Rust', value: 'rust' },
    { label: 'TypeScript', value: 'ts' },
    { label: 'UnrealScript', value: 'uc' },
    { label: 'Visual Basic', value: 'vb' },
  ];

  /**
   * Turns the list into a lookup by value: { label: 'C++', value: 'cpp' } becomes cpp: 'C++'. In a
   * static initializer `this` is the class itself.
   */
  static readonly PROGRAMMING_LANGUAGES_LABELS: Readonly<Record<string, string>> =
    Object.fromEntries(this.PROGRAMMING_LANGUAGES.map(({ label, value }) => [value, label]));

  /** File names in the bucket's media folder. */
  static readonly ENGINE_LOGOS: Readonly<Record<string, string>> = Object.fromEntries(
    Object.entries(ENGINES).map(([name, { logo }]) => [name, logo]),
  );

  static readonly ROLES = {
    ADMIN: 'ADMIN',
    USER: 'USER',
    MODERATOR: 'MODERATOR',
    FOUNDER: 'FOUNDER',
  } as const;

  static readonly GENRES = LocaleConstants.GENRES;
  static readonly CODE_AND_TUTORIALS_TYPE_LOCALES = LocaleConstants.CODE_AND_TUTORIALS_TYPE_LOCALES;
  /**
   * Singular FIELD here, plural FIELDS in LocaleConstants; both names lead to the same object.
   */
  static readonly CUSTOM_FIELD_TYPE_LOCALES = LocaleConstants.CUSTOM_FIELDS_TYPE_LOCALES;
}

/**
 * Taken from the keys of ROLES. It fits the values as well because each key equals its value,
 * which a new role has to keep up.
 */
export type Role = keyof typeof AppConstants.ROLES;
