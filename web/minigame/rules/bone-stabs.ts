import type { EntryPoint } from './entry-points.ts';
import { addObject, removeWhere, type BoneStab, type Fight } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';

/** After the warning the bones peep out, harmless yet, before they shoot up. */
const PEEP_FOR = 0.1;
const PEEP = 4;
const OUT_IN = 0.05;
const BACK_IN = 0.08;
const SHORTEST_STAY = 0.1;

/** How far the bones stand out: a little while they peep, and all the way when they stab. */
function reachOf({ age, warnFor, stayFor, length }: BoneStab): number {
  if (age < warnFor) return 0;
  const out = age - warnFor - PEEP_FOR;
  if (out <= 0) return PEEP;
  const left = Math.max(stayFor, SHORTEST_STAY) - out;
  return length * Math.max(0, Math.min(out / OUT_IN, 1, left / BACK_IN));
}

export function runBoneStabs(fight: Fight): void {
  for (const stab of fight.stabs) {
    const stabsAt = stab.warnFor + PEEP_FOR;
    const hasStabbed = stab.age >= stabsAt;
    stab.age += FRAME_TIME;
    stab.reach = reachOf(stab);
    if (!hasStabbed && stab.age >= stabsAt) fight.sounds.push('bonestab');
  }
  removeWhere(fight.stabs, isOver);
}

function isOver({ age, warnFor, stayFor }: BoneStab): boolean {
  return age >= warnFor + PEEP_FOR + Math.max(stayFor, SHORTEST_STAY);
}

export const boneStabEntryPoints: Readonly<Record<string, EntryPoint>> = {
  BoneStab: (fight, args) => {
    fight.sounds.push('warning');
    addObject(fight.stabs, {
      side: (Math.floor(args.number(0)) + 4) % 4,
      length: args.number(1),
      warnFor: args.number(2),
      stayFor: args.number(3),
      age: 0,
      reach: 0,
    });
  },
};
