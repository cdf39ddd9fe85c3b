/*
 * Holds the state of a profile page: the user, the games, the visitor's rights and, through
 * withComments, one page of comments. getUserProfile fills in the user, and the comments feature
 * reads its id from there, so the profile has to load before its comments. checkIfPersonalProfile
 * separately finds out who the visitor is, and until it succeeds the visitor has no special
 * rights. For a visitor who is logged in, the online state comes in over the socket.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  patchState,
  signalStore,
  withFeature,
  withHooks,
  withMethods,
  withState,
} from '@ngrx/signals';
import {
  CreateProfileCommentUseCase,
  DeleteProfileCommentUseCase,
  ReplyProfileCommentUseCase,
} from '@backend/comments/comments.use-cases';
import { withComments } from '@features/comments/store/index';
import { JwtService } from '@kernel/auth/jwt.service';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Role } from '@kernel/environment/app-constants';
import { GetPersonalDataQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { GetProfileCommentsQuery, GetUserProfileQuery } from '@kernel/queries/users.queries';
import type { AppearanceStyles } from '@kernel/records/appearance';
import type { ProfileGame, ProfileUser, UserProfile } from '@kernel/records/profile';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { WebsocketService } from '@kernel/socket/websocket.service';

interface ProfileState {
  /** What the visitor may do here. */
  readonly permissions: {
    /**
     * Known from the start through JwtService; the other rights keep their defaults until
     * checkIfPersonalProfile has its answer.
     */
    readonly isLoggedIn: boolean;
    readonly isPersonalProfile: boolean;
    readonly isAdmin: boolean;
    readonly isModerator: boolean;
    readonly role: Role;
  };
  /**
   * Stays undefined for visitors who are not logged in, and while their data has not arrived.
   */
  readonly loggedUserId: number | undefined;
  readonly isOnline: boolean;
  /**
   * Undefined until the first profile has loaded, so whatever reads it must cope with that.
   */
  readonly user: ProfileUser | undefined;
  readonly userGames: readonly ProfileGame[];
  readonly userCollaborationGames: readonly ProfileGame[];
}

/** Makes the browser load a picture anew that may have changed under its old name. */
const fresh = (picture: string) => picture && `${picture}?${Date.now()}`;

/** A user's public profile, with one page of its comments. */
export const ProfileStore = signalStore(
  withState<ProfileState>(() => ({
    permissions: {
      isLoggedIn: inject(JwtService).loggedIn,
      isPersonalProfile: false,
      isAdmin: false,
      isModerator: false,
      role: 'USER',
    },
    loggedUserId: undefined,
    isOnline: false,
    user: undefined,
    userGames: [],
    userCollaborationGames: [],
  })),

  withRequests<'profile' | 'comments' | 'commenting'>(),

  withFeature(
    (
      { permissions, user, loggedUserId },
      queryBus = inject(QueryBus),
      creation = inject(CreateProfileCommentUseCase),
      replying = inject(ReplyProfileCommentUseCase),
      deletion = inject(DeleteProfileCommentUseCase),
    ) =>
      withComments({
        kind: 'profile',
        // A function, because the user arrives after this feature is set up; read once here, the
        // id would stay undefined.
        id: () => user()?.id,
        ownerId: () => user()?.id,
        isOpen: () => Boolean(user()?.commentsActive),
        isLoggedIn: permissions.isLoggedIn,
        visitorId: loggedUserId,
        // Administrators and the profile's own user qualify; being a moderator is not enough.
        isKeptByVisitor: () => permissions.isAdmin() || permissions.isPersonalProfile(),
        load: (profileId, page) =>
          queryBus.execute(new GetProfileCommentsQuery({ profileId, page })),
        create: (profileId, comment) => creation.execute({ profileId, comment }),
        reply: (profileId, commentId, comment) =>
          replying.execute({ profileId, commentId, comment }),
        delete: (commentId) => deletion.execute({ commentId }),
      }),
  ),

  withMethods((store) => ({
    // Changes only the state here and sends nothing. Before a user is loaded, it leaves `user`
    // undefined.
    setStyle: (style: AppearanceStyles) =>
      patchState(store, ({ user }) => ({ user: user && { ...user, style } })),
  })),

  withMethods((store, queryBus = inject(QueryBus), socket = inject(WebsocketService)) => ({
    /** `key` is what the address names the user by. */
    getUserProfile: (key: string, outcome: Outcome<UserProfile>) =>
      store.load('profile', () => queryBus.execute(new GetUserProfileQuery({ userId: key })), {
        ...outcome,
        // Stands after the spread so that it replaces the caller's onSuccess, which is then called
        // by hand at the end. The caller's other hooks pass through unchanged.
        onSuccess: (profile) => {
          // The answer comes through the subscription made in onInit, which exists only for
          // visitors who were logged in then.
          if (store.permissions.isLoggedIn()) socket.requestIsUserOnline(profile.user.id);
          const { avatar, banner } = profile.user;
          // With a clock at 1700000000000, "ana.webp" becomes "ana.webp?1700000000000"; an empty
          // address stays as it is.
          const user = { ...profile.user, avatar: fresh(avatar), banner: fresh(banner) };
          patchState(store, {
            user,
            userGames: profile.games,
            userCollaborationGames: profile.collaborationGames,
          });
          // Called after the state is patched, and with the same stamped addresses, so the caller
          // and the store agree on the pictures.
          outcome.onSuccess?.({ ...profile, user });
        },
      }),

    // Compares the visitor's id with `profileId`, so it has to run again when another profile is
    // shown.
    async checkIfPersonalProfile(profileId: number): Promise<void> {
      if (!store.permissions.isLoggedIn()) return;
      const [visitor] = await toResultPair(queryBus.execute(new GetPersonalDataQuery()));
      // Without the visitor's data the state stays as it was, and no rights are granted.
      if (!visitor) return;
      const { id, role } = visitor;
      patchState(store, {
        loggedUserId: id,
        permissions: {
          isLoggedIn: true,
          isPersonalProfile: id === profileId,
          isAdmin: role === 'ADMIN',
          isModerator: role === 'MODERATOR',
          role,
        },
      });
    },
  })),

  withHooks({
    // Runs once, when the store is made. takeUntilDestroyed without an argument needs the
    // injection context that this hook runs in, and it ends the subscription together with the
    // store.
    onInit(store, socket = inject(WebsocketService)) {
      if (!store.permissions.isLoggedIn()) return;
      socket
        .isUserOnline()
        .pipe(takeUntilDestroyed())
        .subscribe((isOnline) => patchState(store, { isOnline }));
    },
  }),
);
