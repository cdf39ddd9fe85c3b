/** A question asked of each submission. */
export interface JamCustomField {
  name: string;
  type: 'input' | 'textarea' | 'radio' | 'check';
  options: string[];
}
