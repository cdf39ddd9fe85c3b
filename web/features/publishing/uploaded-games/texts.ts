/** Title of the toasts that tell of a change. */
export const SUCCESS = $localize`:@@uploaded-games.success:Success`;
