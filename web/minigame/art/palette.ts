/** The platform's own colours, so that the Warden and the logo are kin. */
export const SKY = '#38b6f1';
export const DEEP = '#08679a';
export const NIGHT = '#0d1a26';
export const COAT = '#1d3550';
export const SEAM = '#12263b';
export const AMBER = '#ffb347';
export const CORAL = '#ff6b6b';
export const GREEN = '#3fbf7f';
export const PAPER = '#f4efe2';
export const SHADE = '#b9c4cf';
export const WHITE = '#ffffff';
export const BLACK = '#000000';
