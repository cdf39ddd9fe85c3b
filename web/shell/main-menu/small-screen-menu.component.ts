/*
 * Gives the template of a drawer menu its list of game pages and a flag for the desktop
 * environment. The component closes nothing itself: it offers an output, and the parent has to act
 * on it.
 */
import { Component, inject, output } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import {
  LucideCompass,
  LucideGamepad2,
  LucideHouse,
  LucideMonitor,
  LucideUpload,
  LucideX,
} from '@ui-kit/icons';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';

/** The menu in the drawer, for screens without room for the main menu. */
@Component({
  selector: 'qg-small-screen-menu',
  imports: [
    LucideCompass,
    LucideGamepad2,
    LucideHouse,
    LucideMonitor,
    LucideUpload,
    LucideX,
    RouterLink,
    RouterLinkActive,
  ],
  templateUrl: './small-screen-menu.component.html',
  styleUrl: './small-screen-menu.component.css',
})
export class SmallScreenMenuComponent {
  /** An entry was chosen, or the menu is to be closed. */
  readonly done = output<void>();

  /**
   * The same flag that the store of the main menu exposes.
   */
  protected readonly isDesktop = inject(DesktopEnvironmentService).isDesktop;
  /**
   * The engine paths are the same as in the explore panel, so a changed path has to be changed in
   * both lists. Labels are whole phrases, which lets each translation choose its own word order.
   */
  protected readonly gameLists = [
    { path: '/games', label: $localize`:@@shell.drawer.allGames:All games` },
    { path: '/engine/unity', label: $localize`:@@shell.drawer.unity:Unity games` },
    { path: '/engine/unreal-engine', label: $localize`:@@shell.drawer.unreal:Unreal Engine games` },
    { path: '/engine/defold', label: $localize`:@@shell.drawer.defold:Defold games` },
    { path: '/engine/dragonruby', label: $localize`:@@shell.drawer.dragonruby:DragonRuby games` },
    { path: '/engine/armory', label: $localize`:@@shell.drawer.armory:Armory games` },
    { path: '/engine/gamemaker', label: $localize`:@@shell.drawer.gamemaker:GameMaker games` },
    { path: '/engine/godot', label: $localize`:@@shell.drawer.godot:Godot games` },
    { path: '/engine/rpgmaker', label: $localize`:@@shell.drawer.rpgmaker:RPG Maker games` },
  ];
}
