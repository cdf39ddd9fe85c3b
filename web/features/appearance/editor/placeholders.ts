/** Examples of what a section's style text may say. */
export const NIGHT_SKY =
  "{'background': 'radial-gradient(ellipse at bottom, #1b2735 0%, #090a0f 100%)'}";
export const GREEN_GLOW =
  "{'background': 'radial-gradient(ellipse at top right, #123432, #0e1b26, 20%, #1a1a1a 30%)'}";
export const DARK = "{'background': '#1a1a1a'}";
export const GREY = "{'background': '#2a2a2a'}";
