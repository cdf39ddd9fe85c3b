import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

/** Stands for an engine that the developer names. */
export const OTHER_ENGINE = 'Other';

const ENGINES = [
  'Armory',
  'Cryengine',
  'Defold',
  'GameMaker',
  'Godot',
  'DragonRuby',
  'RPG Maker',
  'Unity',
  'Unreal Engine',
];

/** The entries of an engine dropdown. */
export const engineOptions: readonly DropdownOption<string>[] = [
  ...ENGINES.map((name) => ({ label: name, value: name })),
  { label: $localize`:@@publishing.otherEngine:Other`, value: OTHER_ENGINE },
];
