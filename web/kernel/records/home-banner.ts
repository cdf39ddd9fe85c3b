/** What may take the place of the home page's own banner. */
export interface HomeBanner {
  /** File name in the bucket's home-banners folder. */
  banner?: string | null;
  /** Address that the picture leads to. */
  link?: string | null;
}
