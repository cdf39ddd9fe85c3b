interface Engine {
  /** File name in the bucket's media folder. */
  readonly logo: string;
  /** The address word of the page about it. */
  readonly page: string;
  /** Its official home page. */
  readonly site: string;
}

/** The engines that developers choose from, by the names that games carry. */
export const ENGINES: Readonly<Record<string, Engine>> = {
  Unity: { logo: 'unity.svg', page: 'unity', site: 'https://unity.com' },
  'Unreal Engine': {
    logo: 'unreal.svg',
    page: 'unreal-engine',
    site: 'https://www.unrealengine.com',
  },
  Godot: { logo: 'godot.svg', page: 'godot', site: 'https://godotengine.org' },
  DragonRuby: { logo: 'dragonruby.svg', page: 'dragonruby', site: 'https://dragonruby.org' },
  Defold: { logo: 'defold.svg', page: 'defold', site: 'https://defold.com' },
  Cryengine: { logo: 'cryengine.svg', page: 'cryengine', site: 'https://www.cryengine.com' },
  Armory: { logo: 'armory.svg', page: 'armory', site: 'https://armory3d.org' },
  'RPG Maker': { logo: 'rpgmaker.svg', page: 'rpgmaker', site: 'https://www.rpgmakerweb.com' },
  GameMaker: { logo: 'gamemaker.svg', page: 'gamemaker', site: 'https://gamemaker.io' },
};

/** Undefined for an engine that the developer has named. */
export const engineOf = (name: string): Engine | undefined =>
  Object.hasOwn(ENGINES, name) ? ENGINES[name] : undefined;
