const DAY = 24 * 60 * 60 * 1000;

/** On the hour, as people choose dates. */
export const inDays = (days: number | undefined): string | null => {
  if (days === undefined) return null;
  const hour = new Date(Date.now() + days * DAY);
  hour.setMinutes(0, 0, 0);
  return hour.toISOString();
};
