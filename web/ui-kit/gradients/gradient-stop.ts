/** One colour of a gradient, and where it stands. */
export interface GradientStop {
  readonly color: string;
  readonly percentage: number;
}
