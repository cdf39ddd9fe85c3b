import type { EntryPoint } from './entry-points.ts';
import { removeWhere, type BoneStab, type Fight } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';

const OUT_IN = 0.06;
const BACK_IN = 0.12;

function reachOf({ age, warnFor, stayFor, length }: BoneStab): number {
  const out = age - warnFor;
  if (out <= 0) return 0;
  const back = out - OUT_IN - stayFor;
  return length * Math.max(0, Math.min(out / OUT_IN, 1, 1 - back / BACK_IN));
}

export function runBoneStabs(fight: Fight): void {
  for (const stab of fight.stabs) {
    const wasWarning = stab.age < stab.warnFor;
    stab.age += FRAME_TIME;
    stab.reach = reachOf(stab);
    if (wasWarning && stab.age >= stab.warnFor) fight.sounds.push('bonestab');
  }
  removeWhere(fight.stabs, isOver);
}

function isOver({ age, warnFor, stayFor }: BoneStab): boolean {
  return age >= warnFor + OUT_IN + stayFor + BACK_IN;
}

export const boneStabEntryPoints: Readonly<Record<string, EntryPoint>> = {
  BoneStab: (fight, args) => {
    fight.sounds.push('warning');
    fight.stabs.push({
      side: (Math.floor(args.number(0)) + 4) % 4,
      length: args.number(1),
      warnFor: args.number(2),
      stayFor: args.number(3),
      age: 0,
      reach: 0,
    });
  },
};
