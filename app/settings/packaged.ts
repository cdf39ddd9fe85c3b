/** What is fixed when the launcher is packaged. */
export interface PackagedSettings {
  readonly server: string;
  readonly bucket: string;
  readonly version: string;
  /** Releases count only when this key's owner has signed them. */
  readonly updateKey: string;
}

/** Put in its place by the packaging; absent when the launcher runs from its sources. */
declare const QUORVEL_PACKAGED: PackagedSettings | undefined;

export const packaged: PackagedSettings | undefined =
  typeof QUORVEL_PACKAGED === 'undefined' ? undefined : QUORVEL_PACKAGED;
