/** Title of the toasts that tell of something done. */
export const SUCCESS = $localize`:@@jam-hosting.success:Success`;
