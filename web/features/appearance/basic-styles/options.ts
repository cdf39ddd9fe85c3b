/*
 * Builds the choices of the style forms' dropdowns, with each value derived from its label.
 */
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

// CSS words, the same in every language.
const options = (...labels: string[]): DropdownOption<string>[] =>
  labels.map((label) => ({ label, value: label.toLowerCase().replace(' ', '-') }));

export const borderStyleDropdownData = options(
  'Solid',
  'Dashed',
  'Dotted',
  'Double',
  'Groove',
  'Inset',
  'Outset',
  'Hidden',
  'None',
  'Ridge',
);
/**
 * "No repeat" becomes `no-repeat`, the very word that the background form stores and writes.
 */
export const imageRepeatDropdownData = options('Repeat', 'No repeat');
export const imageAttachmentDropdownData = options('Fixed', 'Scroll');
/**
 * The text form writes no `font-family` for the value `none`.
 */
export const fontFamilyDropdownData = options(
  'Serif',
  'Sans-serif',
  'Cursive',
  'None',
  'Monospace',
  'Fantasy',
  'Math',
);
export const shadowTypeDropdownData = options('Inset', 'Outset');
export const fontWeightDropdownData = options(
  'Lighter',
  'Light',
  'Normal',
  'Medium',
  'Bold',
  'Bolder',
);
