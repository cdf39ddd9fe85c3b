import { AppConstants } from '@kernel/environment/app-constants';

interface Engine {
  /** As games carry it. */
  readonly name: string;
  /** The engine's official home page. */
  readonly site: string;
  /** File name in the bucket's media folder. */
  readonly logo: string;
}

const engine = (name: string, site: string): Engine => ({
  name,
  site,
  logo: AppConstants.ENGINE_LOGOS[name]!,
});

/** The engines that have a page, by the word in its address. */
export const ENGINES: ReadonlyMap<string, Engine> = new Map(
  Object.entries({
    unity: engine('Unity', 'https://unity.com'),
    'unreal-engine': engine('Unreal Engine', 'https://www.unrealengine.com'),
    godot: engine('Godot', 'https://godotengine.org'),
    dragonruby: engine('DragonRuby', 'https://dragonruby.org'),
    gamemaker: engine('GameMaker', 'https://gamemaker.io'),
    defold: engine('Defold', 'https://defold.com'),
    cryengine: engine('Cryengine', 'https://www.cryengine.com'),
    armory: engine('Armory', 'https://armory3d.org'),
    rpgmaker: engine('RPG Maker', 'https://www.rpgmakerweb.com'),
  }),
);
