/** Each task with whether it is still to be done. */
export type Tasks = readonly (readonly [isOpen: boolean, task: string])[];

export const openOnes = (tasks: Tasks): string[] =>
  tasks.filter(([isOpen]) => isOpen).map(([, task]) => task);
