/*
 * Requirements with each field blank; `Required` makes a missing one a compile error.
 */
import type { GameRequirements } from '../records/game';

export const NO_REQUIREMENTS: Required<GameRequirements> = {
  os: '',
  cpu: '',
  gpu: '',
  ram: '',
  storage: '',
  other: '',
};
