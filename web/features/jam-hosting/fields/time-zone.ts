/** In which the host picks dates, such as Europe/Madrid. */
export const timeZone = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone;
