/** The address words of the pages about engines. */
export const engineTitles: Readonly<Record<string, string>> = {
  Unity: 'unity',
  'Unreal Engine': 'unreal-engine',
  Godot: 'godot',
  DragonRuby: 'dragonruby',
  GameMaker: 'gamemaker',
  Defold: 'defold',
  Cryengine: 'cryengine',
  Armory: 'armory',
  'RPG Maker': 'rpgmaker',
};
