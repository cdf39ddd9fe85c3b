/*
 * Writes jams straight into the database, with dates counted from now.
 */
import type { TestPlatform, TestUser } from './test-platform.ts';

const DAY = 24 * 60 * 60 * 1000;

/**
 * Negative days lie in the past: -5 is 120 hours ago.
 */
export const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString();

let jamsMade = 0;

/** A jam that takes submissions, unless changed. */
export function addJam(
  platform: TestPlatform,
  host: TestUser,
  changes: Readonly<Record<string, string | number | null>> = {},
): number {
  // Open from five days ago to five days ahead; the counter keeps each default `url` different
  // within a process.
  const row = {
    url: `jam-${++jamsMade}`,
    creatorId: host.id,
    name: 'Jam',
    description: '',
    text: '',
    icon: '',
    banner: '',
    primaryColor: '#000',
    secondaryColor: '#fff',
    startDate: inDays(-5),
    endDate: inDays(5),
    votingType: 'single',
    votingScope: 'all',
    maxWinners: 2,
    ...changes,
  };
  const names = Object.keys(row);
  return platform.change(
    `INSERT INTO jams (${names.join(', ')}) VALUES (${names.map(() => '?').join(', ')})`,
    ...Object.values(row),
  );
}
