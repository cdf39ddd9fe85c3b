// What several pages of this feature say in their code.
export const ERROR = $localize`:@@accounts.error:Error`;
export const REQUIRED = $localize`:@@accounts.required:You must enter a value`;
export const LONG_PASSWORD = $localize`:@@accounts.longPassword:At most 200 characters`;
export const SHORT_PASSWORD = $localize`:@@accounts.shortPassword:Password should be 8 characters min`;
