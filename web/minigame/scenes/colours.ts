/**
 * Holds eight fixed colours as hex strings, which canvas fill styles accept.
 */
export const RED = '#ff4a4a';
export const BLUE = '#3f8cff';
export const GREEN = '#4fe08f';
export const AMBER = '#ffb347';
export const SKY = '#38b6f1';
export const SOFT = '#9db4c8';
export const INK = '#12263b';
export const BLACK = '#000000';
