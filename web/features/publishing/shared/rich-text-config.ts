import type { RichTextGroup } from '@ui-kit/rich-text/rich-text-tools';

/** The toolbar of a game's description. */
export const richTextConfig: readonly RichTextGroup[] = [
  'marks',
  'code',
  'headings',
  'scripts',
  'indents',
  'size',
  'levels',
  'font',
  'alignment',
  'media',
];
