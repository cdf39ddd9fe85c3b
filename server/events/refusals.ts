import type { Language } from '../frame/language.ts';

/** Refusals that the pages show as they are. */
export const REFUSALS: Record<
  Language,
  Record<'addressTaken' | 'keyTaken' | 'pictureTooLarge', string>
> = {
  en: {
    addressTaken: 'This URL is not available',
    keyTaken: 'This event key is not available, please choose another one',
    pictureTooLarge: 'Images must be under 4MB',
  },
  es: {
    addressTaken: 'Esta URL no está disponible',
    keyTaken: 'Esta contraseña de evento no está disponible, elige otra',
    pictureTooLarge: 'Las imágenes deben estar por debajo de los 4MB',
  },
};
