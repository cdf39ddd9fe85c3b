// What several pages of this feature say in their code.
export const SUCCESS = $localize`:@@accounts.success:Success`;
export const REQUIRED = $localize`:@@accounts.required:You must enter a value`;
