/*
 * Maps addresses to pages that are loaded on demand, and exports the table after askBeforeLeaving
 * has gone over it. The router tries the entries from top to bottom: first the path, then
 * canMatch, then the children if there are any. If one of these fails, it goes on with the next
 * entry, so a refused address can still end at the last one, which redirects to /404. New entries
 * therefore belong above '**'. Guards are shared as small objects that are spread into entries,
 * and the data of an entry carries marks for code elsewhere in the routing.
 */
import { Routes } from '@angular/router';
import { STAYS_WITHIN } from '@kernel/routing/custom-route-reuse.strategy';
import { desktopGuard, desktopMatchGuard } from '@kernel/routing/desktop.guards';
import { eventManagerGuard, eventManagerMatchGuard } from '@kernel/routing/manager.guards';
import { jamManagerGuard, jamManagerMatchGuard } from '@kernel/routing/manager.guards';
import { PRELOADED } from '@kernel/routing/marked-pages.preloading';
import { RETURN_AFTER_LOGIN, authGuard, noAuthGuard } from '@kernel/routing/sign-in.guards';
import { askBeforeLeaving } from '@kernel/routing/unfinished-work';

/**
 * Shared by login and login-desktop, which show the same component and differ in their guards. A
 * change to the component shows at both addresses.
 */
const login = () =>
  import('@features/accounts/login/login.component').then((m) => m.LoginComponent);
const register = () =>
  import('@features/accounts/register/register.component').then((m) => m.RegisterComponent);
const verifyEmail = () =>
  import('@features/accounts/verify-email/verify-email.component').then(
    (m) => m.VerifyEmailComponent,
  );
const passwordRecovery = () =>
  import('@features/accounts/password-recovery/password-recovery.component').then(
    (m) => m.PasswordRecoveryComponent,
  );

/**
 * Unknown addresses don't show this page in place. The last entry redirects to /404, so
 * /nowhere/at/all is replaced by /404 in the router's address as well.
 */
const notFound = () =>
  import('@features/info/not-found/not-found.component').then((m) => m.NotFoundComponent);

const library = () =>
  import('@features/launcher/library/desktop-user-games.component').then(
    (m) => m.DesktopUserGamesComponent,
  );
const downloadsHub = () =>
  import('@features/launcher/downloads-hub/desktop-downloads-hub.component').then(
    (m) => m.DesktopDownloadsHubComponent,
  );
const localHtmlGame = () =>
  import('@features/launcher/html-game/desktop-html-game.component').then(
    (m) => m.DesktopHtmlGameComponent,
  );

/**
 * canMatch is asked while the router still looks for an entry, canActivate after it has settled on
 * one. When the first answers false, the entry counts as not there: for /login-desktop no other
 * path fits, and the visitor ends at /404.
 */
const launcherOnly = { canActivate: [desktopGuard], canMatch: [desktopMatchGuard] };
/**
 * One function serves as both kinds of guard, though the router calls them with different
 * arguments: the route's configuration and the address segments for canMatch, snapshots of the
 * route and of the router's state for canActivate. A change to authGuard has to work with both.
 */
const signedInOnly = { canActivate: [authGuard], canMatch: [authGuard] };
/**
 * The manager guard is asked first, during matching, and authGuard only once the entry has
 * matched. Within canActivate the order counts too: if both refuse, the router follows the answer
 * of the one that stands first, here authGuard.
 */
const eventManagersOnly = {
  canActivate: [authGuard, eventManagerGuard],
  canMatch: [eventManagerMatchGuard],
};
const jamManagersOnly = {
  canActivate: [authGuard, jamManagerGuard],
  canMatch: [jamManagerMatchGuard],
};

/** Every address of the site. The first entry that matches wins. */
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/home' },
  { path: '404', loadComponent: notFound },
  { path: 'verify-email/:hash', loadComponent: verifyEmail },
  { path: 'login', loadComponent: login, canActivate: [noAuthGuard] },
  { path: 'login-desktop', loadComponent: login, ...launcherOnly },
  {
    path: 'cli-auth',
    // RETURN_AFTER_LOGIN is put into the route's data, which authGuard can reach in both of its
    // roles: from the configuration during matching and from the snapshot on activation.
    loadComponent: () =>
      import('@features/accounts/tessolin-auth/tessolin-auth.component').then(
        (m) => m.TessolinAuthComponent,
      ),
    ...signedInOnly,
    data: RETURN_AFTER_LOGIN,
  },
  { path: 'html-game-desktop/:id', loadComponent: localHtmlGame, ...launcherOnly },
  { path: 'register-desktop', loadComponent: register, ...launcherOnly },
  { path: 'password-recovery/:hash', loadComponent: passwordRecovery },
  { path: 'games-desktop', loadComponent: library, ...launcherOnly },
  { path: 'downloads-hub-desktop', loadComponent: downloadsHub, ...launcherOnly },
  { path: 'register', loadComponent: register, canActivate: [noAuthGuard] },
  {
    path: 'home',
    // The router hands each preloading strategy the route itself, so a mark in its data is within
    // reach of MarkedPagesPreloading. Home and explore are the entries that carry it.
    loadComponent: () =>
      import('@features/catalogue/home/home.component').then((m) => m.HomeComponent),
    data: PRELOADED,
  },
  {
    path: 'moderation',
    // No guard stands at this entry, so its routes are fetched before anything in them can refuse.
    // If none of them fits the rest of the address, the router goes on with the entries below.
    loadChildren: () =>
      import('@features/moderation/moderation.routes').then((m) => m.moderationRoutes),
  },
  {
    path: 'jam-moderation/:url',
    loadChildren: () =>
      import('@features/jam-hosting/moderation/jam-moderation.routes').then(
        (m) => m.jamModerationRoutes,
      ),
  },
  {
    path: '_admin',
    // An entry without a component passes its data and parameters on to its child routes, so this
    // mark needn't be repeated in adminRoutes.
    loadChildren: () =>
      import('@features/moderation/admin/admin.routes').then((m) => m.adminRoutes),
    data: STAYS_WITHIN,
  },
  {
    path: 'contact',
    loadComponent: () =>
      import('@features/info/contact/contact.component').then((m) => m.ContactComponent),
  },
  {
    path: 'uploaded-games',
    loadComponent: () =>
      import('@features/publishing/uploaded-games/uploaded-games.component').then(
        (m) => m.UploadedGamesComponent,
      ),
    ...signedInOnly,
  },
  {
    path: 'my-jams',
    loadComponent: () =>
      import('@features/jams/my-jams/my-jams.component').then((m) => m.MyJamsComponent),
    ...signedInOnly,
  },
  {
    path: 'launcher',
    loadComponent: () =>
      import('@features/info/launcher/launcher.component').then((m) => m.LauncherComponent),
  },
  {
    path: 'upload',
    loadChildren: () =>
      import('@features/publishing/upload/upload.routes').then((m) => m.uploadRoutes),
  },
  {
    path: 'create-jam',
    loadChildren: () =>
      import('@features/jam-hosting/create-jam/create-jam.routes').then((m) => m.createJamRoutes),
  },
  {
    path: 'minigame',
    loadComponent: () =>
      import('@features/minigame/minigame.component').then((m) => m.MinigameComponent),
  },
  { path: 'profile', pathMatch: 'full', redirectTo: '/home' },
  {
    path: 'profile/:id',
    // The redirect above matches in full. As a prefix it would also catch /profile/7 and lead it
    // to /home, and this page could not be reached.
    loadComponent: () =>
      import('@features/accounts/profile/profile.component').then((m) => m.ProfileComponent),
  },
  {
    path: 'docs/game-jams',
    loadComponent: () =>
      import('@features/docs/game-jams/game-jams-docs.component').then(
        (m) => m.GameJamsDocsComponent,
      ),
    data: STAYS_WITHIN,
  },
  {
    path: 'docs/tessolin',
    loadComponent: () =>
      import('@features/docs/tessolin/tessolin-docs.component').then(
        (m) => m.TessolinDocsComponent,
      ),
    data: STAYS_WITHIN,
  },
  {
    path: 'docs/game-news',
    loadComponent: () =>
      import('@features/docs/game-news/game-news-docs.component').then(
        (m) => m.GameNewsDocsComponent,
      ),
    data: STAYS_WITHIN,
  },
  {
    path: 'explore',
    loadComponent: () =>
      import('@features/catalogue/explore/explore.component').then((m) => m.GamesComponent),
    data: PRELOADED,
  },
  {
    path: 'events/:url',
    // Can stand before the longer addresses below: an entry with a component and no children has
    // to use up the whole address, so /events/x/edit doesn't stop here.
    loadComponent: () =>
      import('@features/events/event-page/event-details.component').then(
        (m) => m.EventDetailsComponent,
      ),
  },
  {
    path: 'events/:url/edit',
    loadComponent: () =>
      import('@features/events/editor/edit-event.component').then((m) => m.EditEventComponent),
    ...eventManagersOnly,
  },
  {
    path: 'events/:url/moderation/games',
    loadComponent: () =>
      import('@features/events/moderation/event-moderation.component').then(
        (m) => m.EventModerationComponent,
      ),
    ...eventManagersOnly,
  },
  {
    path: 'games/:id',
    loadComponent: () =>
      import('@features/games/details/game-details.component').then((m) => m.GameDetailsComponent),
  },
  {
    path: 'games/:id/code-and-tutorials',
    loadComponent: () =>
      import('@features/games/tutorials/game-code-and-tutorials.component').then(
        (m) => m.GameCodeAndTutorialsComponent,
      ),
  },
  {
    path: 'games/:id/news',
    loadComponent: () =>
      import('@features/games/news/list/game-news.component').then((m) => m.GameNewsComponent),
  },
  {
    path: 'games/:gameId/news/:gameNewId',
    // The parameters have names of their own here, not id as in the other game addresses.
    // /games/7/news/2 gives gameId '7' and gameNewId '2', both as strings.
    loadComponent: () =>
      import('@features/games/news/post/game-new-details.component').then(
        (m) => m.GameNewDetailsComponent,
      ),
  },
  // No catch-all among these children: it would hide the edit page below.
  {
    path: 'jams/:url',
    // For /jams/winter/edit the router takes jams/winter here, loads these children, finds none
    // for edit and only then tries the entry below. The edit page thus costs this file as well.
    loadChildren: () =>
      import('@features/jams/jam-page/jam-details.routes').then((m) => m.jamDetailsRoutes),
  },
  {
    path: 'jams/:url/edit',
    loadComponent: () =>
      import('@features/jam-hosting/edit-jam/edit-jam.component').then((m) => m.EditJamComponent),
    ...jamManagersOnly,
  },
  {
    path: 'rules',
    loadComponent: () =>
      import('@features/info/rules/rules.component').then((m) => m.RulesComponent),
  },
  {
    path: 'faq',
    loadComponent: () => import('@features/info/faq/faq.component').then((m) => m.FaqComponent),
    data: STAYS_WITHIN,
  },
  {
    path: 'presskit',
    loadComponent: () =>
      import('@features/info/presskit/presskit.component').then((m) => m.PresskitComponent),
  },
  {
    path: 'engine/:engine',
    loadComponent: () =>
      import('@features/catalogue/engine/engine.component').then((m) => m.EngineComponent),
  },
  {
    path: 'games',
    loadComponent: () =>
      import('@features/catalogue/search/advanced-search.component').then(
        (m) => m.AdvancedSearchComponent,
      ),
  },
  {
    path: 'jams',
    loadComponent: () => import('@features/jams/list/jams.component').then((m) => m.JamsComponent),
  },
  {
    path: 'events',
    loadComponent: () =>
      import('@features/events/list/events.component').then((m) => m.EventsComponent),
  },
  {
    path: 'style-guide',
    loadComponent: () =>
      import('@features/info/style-guide/style-guide.component').then((m) => m.StyleGuideComponent),
  },
  {
    path: 'user-settings',
    loadComponent: () =>
      import('@features/accounts/user-settings/user-settings.component').then(
        (m) => m.UserSettingsComponent,
      ),
    ...signedInOnly,
  },
  { path: '**', redirectTo: '/404' },
];

/**
 * Wraps the finished table, so an entry added to pages goes through askBeforeLeaving without
 * further work. The bare table is not exported.
 */
export const appRoutes: Routes = askBeforeLeaving(pages);
