export interface Genre {
  id: number;
  /** A key of the genre labels. */
  name: string;
}
