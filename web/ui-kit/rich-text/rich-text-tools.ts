/*
 * Lists what a rich text toolbar can offer, as data without behaviour. A group is described either
 * by buttons or by one picker, and both kinds pair the name of a format with the value to set for
 * it. The two tables share no key, and 'media' stands in neither, so a lookup in them can give
 * undefined. Labels are translated once, when the module is evaluated; translations loaded at run
 * time have to be there before it.
 */
import type { LucideIcon } from '@ui-kit/icons';
import {
  LucideBold,
  LucideCodeXml,
  LucideHeading1,
  LucideHeading2,
  LucideIndentDecrease,
  LucideIndentIncrease,
  LucideItalic,
  LucideStrikethrough,
  LucideSubscript,
  LucideSuperscript,
  LucideUnderline,
} from '@ui-kit/icons/tool-icons';

/** What a toolbar can hold; a page lists its groups in the order in which they stand. */
export type RichTextGroup =
  | 'marks'
  | 'code'
  | 'headings'
  | 'scripts'
  | 'indents'
  | 'size'
  | 'levels'
  | 'font'
  | 'alignment'
  | 'media';

/** What every text may use. */
export const TEXT_TOOLS: readonly RichTextGroup[] = [
  'marks',
  'code',
  'headings',
  'size',
  'levels',
  'font',
  'alignment',
];

export interface ToolButton {
  readonly format: string;
  /**
   * True for a format that is on or off, otherwise the variant to set. A heading button holds the
   * number 1 where the levels picker holds the string '1' for the same 'header' format, so a
   * strict comparison across the two would fail.
   */
  readonly value: string | number | true;
  readonly label: string;
  readonly icon: LucideIcon;
}

/**
 * One format with several values that exclude each other, whereas the buttons of one group may set
 * different formats.
 */
export interface ToolPicker {
  readonly format: string;
  readonly label: string;
  /** The empty value stands for ordinary text. */
  readonly choices: readonly { readonly label: string; readonly value: string }[];
}

/**
 * Both heading labels share their message id with the levels picker, so their wording must stay
 * the same there. The values of 'indent' are steps from the present depth, not depths; they are
 * strings because a number would lose its plus sign.
 */
export const TOOL_BUTTONS: Partial<Record<RichTextGroup, readonly ToolButton[]>> = {
  marks: [
    { format: 'bold', value: true, label: $localize`:@@ui-kit.text.bold:Bold`, icon: LucideBold },
    {
      format: 'italic',
      value: true,
      label: $localize`:@@ui-kit.text.italic:Italic`,
      icon: LucideItalic,
    },
    {
      format: 'underline',
      value: true,
      label: $localize`:@@ui-kit.text.underline:Underline`,
      icon: LucideUnderline,
    },
    {
      format: 'strike',
      value: true,
      label: $localize`:@@ui-kit.text.strike:Strike through`,
      icon: LucideStrikethrough,
    },
  ],
  code: [
    {
      format: 'code-block',
      value: true,
      label: $localize`:@@ui-kit.text.code:Code block`,
      icon: LucideCodeXml,
    },
  ],
  headings: [
    {
      format: 'header',
      value: 1,
      label: $localize`:@@ui-kit.text.heading:Heading ${1}:level:`,
      icon: LucideHeading1,
    },
    {
      format: 'header',
      value: 2,
      label: $localize`:@@ui-kit.text.heading:Heading ${2}:level:`,
      icon: LucideHeading2,
    },
  ],
  scripts: [
    {
      format: 'script',
      value: 'sub',
      label: $localize`:@@ui-kit.text.subscript:Subscript`,
      icon: LucideSubscript,
    },
    {
      format: 'script',
      value: 'super',
      label: $localize`:@@ui-kit.text.superscript:Superscript`,
      icon: LucideSuperscript,
    },
  ],
  indents: [
    {
      format: 'indent',
      value: '-1',
      label: $localize`:@@ui-kit.text.indentLess:Indent less`,
      icon: LucideIndentDecrease,
    },
    {
      format: 'indent',
      value: '+1',
      label: $localize`:@@ui-kit.text.indentMore:Indent more`,
      icon: LucideIndentIncrease,
    },
  ],
};

/**
 * The empty value has no fixed place: it is second in size, last in levels and first in font and
 * alignment. Levels 1 to 6 become the strings '1' to '6'.
 */
export const TOOL_PICKERS: Partial<Record<RichTextGroup, ToolPicker>> = {
  size: {
    format: 'size',
    label: $localize`:@@ui-kit.text.size:Text size`,
    choices: [
      { label: $localize`:@@ui-kit.text.small:Small`, value: 'small' },
      { label: $localize`:@@ui-kit.text.normal:Normal`, value: '' },
      { label: $localize`:@@ui-kit.text.large:Large`, value: 'large' },
    ],
  },
  levels: {
    format: 'header',
    label: $localize`:@@ui-kit.text.level:Heading level`,
    choices: [
      ...[1, 2, 3, 4, 5, 6].map((level) => ({
        label: $localize`:@@ui-kit.text.heading:Heading ${level}:level:`,
        value: `${level}`,
      })),
      { label: $localize`:@@ui-kit.text.ordinary:Normal text`, value: '' },
    ],
  },
  font: {
    format: 'font',
    label: $localize`:@@ui-kit.text.font:Font`,
    choices: [
      { label: 'Sans Serif', value: '' },
      { label: 'Serif', value: 'serif' },
      { label: 'Monospace', value: 'monospace' },
    ],
  },
  alignment: {
    format: 'align',
    label: $localize`:@@ui-kit.text.alignment:Alignment`,
    choices: [
      { label: $localize`:@@ui-kit.text.left:Left`, value: '' },
      { label: $localize`:@@ui-kit.text.center:Center`, value: 'center' },
      { label: $localize`:@@ui-kit.text.right:Right`, value: 'right' },
      { label: $localize`:@@ui-kit.text.justify:Justified`, value: 'justify' },
    ],
  },
};
