import { computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withState,
} from '@ngrx/signals';
import {
  CreateProfileCommentUseCase,
  DeleteProfileCommentUseCase,
  ReplyProfileCommentUseCase,
} from '@backend/comments/comments.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Role } from '@kernel/environment/app-constants';
import { GetPersonalDataQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { GetProfileCommentsQuery, GetUserProfileQuery } from '@kernel/queries/users.queries';
import type { Comment } from '@kernel/records/comment';
import type { ProfileGame, ProfileUser, UserProfile } from '@kernel/records/user';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { COMMENTS_PER_PAGE } from './profile.handlers';

interface ProfileState {
  readonly loading: { readonly profile: boolean; readonly comments: boolean };
  /** What the visitor may do here. */
  readonly permissions: {
    readonly isLoggedIn: boolean;
    readonly isPersonalProfile: boolean;
    readonly isAdmin: boolean;
    readonly isModerator: boolean;
    readonly role: Role;
  };
  readonly loggedUserId: number | undefined;
  readonly isOnline: boolean;
  readonly user: ProfileUser | undefined;
  readonly userGames: readonly ProfileGame[];
  readonly userCollaborationGames: readonly ProfileGame[];
  readonly comments: readonly Comment[];
  readonly commentsPage: number;
  readonly commentsPerPage: number;
  readonly maxCommentsPages: number;
  readonly totalComments: number;
  readonly totalNoRepliesComments: number;
}

/** Makes the browser load a picture anew that may have changed under its old name. */
const fresh = (picture: string) => picture && `${picture}?${Date.now()}`;

/** A user's public profile, with one page of its comments. */
export const ProfileStore = signalStore(
  withState<ProfileState>(() => ({
    loading: { profile: false, comments: false },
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
    comments: [],
    commentsPage: 1,
    commentsPerPage: COMMENTS_PER_PAGE,
    maxCommentsPages: 1,
    totalComments: 0,
    totalNoRepliesComments: 0,
  })),

  withComputed(({ permissions, user }) => ({
    /** While comments are off, the owner and administrators still see and answer the old ones. */
    seesComments: computed(
      () =>
        permissions.isAdmin() || permissions.isPersonalProfile() || Boolean(user()?.commentsActive),
    ),
  })),

  withMethods((store) => ({
    setProfileLoading: (profile: boolean) =>
      patchState(store, ({ loading }) => ({ loading: { ...loading, profile } })),

    setCommentsLoading: (comments: boolean) =>
      patchState(store, ({ loading }) => ({ loading: { ...loading, comments } })),
  })),

  withMethods((store, queryBus = inject(QueryBus), socket = inject(WebsocketService)) => ({
    /** `key` is what the address names the user by. */
    async getUserProfile(key: string, hooks: Hooks<Error, UserProfile>): Promise<void> {
      store.setProfileLoading(true);
      const [profile, failure] = await toResultPair(
        queryBus.execute(new GetUserProfileQuery({ userId: key })),
      );
      if (failure) {
        hooks.onError(failure);
      } else {
        if (store.permissions.isLoggedIn()) socket.requestIsUserOnline(profile.user.id);
        const { avatar, banner } = profile.user;
        const user = { ...profile.user, avatar: fresh(avatar), banner: fresh(banner) };
        patchState(store, {
          user,
          userGames: profile.games,
          userCollaborationGames: profile.collaborationGames,
        });
        hooks.onSuccess({ ...profile, user });
      }
      store.setProfileLoading(false);
    },

    async checkIfPersonalProfile(profileId: number): Promise<void> {
      if (!store.permissions.isLoggedIn()) return;
      const [visitor] = await toResultPair(queryBus.execute(new GetPersonalDataQuery()));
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

    /** Loads the page of comments that `commentsPage` names. */
    async fetchComments(): Promise<void> {
      const profileId = store.user()?.id;
      if (profileId === undefined) return;
      const page = store.commentsPage();
      store.setCommentsLoading(true);
      const [found] = await toResultPair(
        queryBus.execute(new GetProfileCommentsQuery({ profileId, page })),
      );
      // Whoever turned the page meanwhile waits for another one.
      if (page !== store.commentsPage()) return;
      if (found) {
        const maxCommentsPages = Math.ceil(found.totalNoRepliesComments / store.commentsPerPage());
        patchState(store, { ...found, maxCommentsPages });
      }
      store.setCommentsLoading(false);
    },
  })),

  withMethods((store) => ({
    /** A page below or beyond the existing ones leads to the nearest. */
    getCommentsPage(wanted: number): void {
      if (isNaN(wanted)) return;
      const commentsPage = Math.max(1, Math.min(Math.trunc(wanted), store.maxCommentsPages()));
      patchState(store, { commentsPage });
      void store.fetchComments();
    },
  })),

  withMethods(
    (
      store,
      create = inject(CreateProfileCommentUseCase),
      reply = inject(ReplyProfileCommentUseCase),
    ) => {
      async function send(
        sending: (profileId: number) => Promise<Comment>,
        place: (comment: Comment) => readonly Comment[],
        hooks: Hooks,
      ): Promise<void> {
        store.setCommentsLoading(true);
        const [comment, failure] = await toResultPair(sending(store.user()!.id));
        if (failure) {
          hooks.onError(failure);
        } else {
          patchState(store, { comments: place(comment) });
          hooks.onSuccess();
        }
        store.setCommentsLoading(false);
      }

      return {
        createComment: (comment: string, hooks: Hooks) =>
          send(
            (profileId) =>
              create.execute({ profileId, comment }).then(({ newComment }) => newComment),
            (newComment) => [newComment, ...store.comments()],
            hooks,
          ),

        replyComment: (comment: string, commentId: number, hooks: Hooks) =>
          send(
            (profileId) =>
              reply.execute({ profileId, commentId, comment }).then(({ newComment }) => newComment),
            (newReply) =>
              store
                .comments()
                .map((parent) =>
                  parent.id === commentId
                    ? { ...parent, replies: [newReply, ...parent.replies] }
                    : parent,
                ),
            hooks,
          ),
      };
    },
  ),

  withMethods((store, deletion = inject(DeleteProfileCommentUseCase)) => ({
    /** The comment leaves at once; a refused deletion brings it back to its place. */
    async deleteComment(commentId: number, hooks: Hooks): Promise<void> {
      const before = store.comments();
      const page = store.commentsPage();
      const index = before.findIndex(({ id }) => id === commentId);
      patchState(store, { comments: before.filter(({ id }) => id !== commentId) });
      const [, failure] = await toResultPair(deletion.execute({ commentId }));
      if (!failure) return hooks.onSuccess();

      const comments = store.comments();
      const isThere = comments.some(({ id }) => id === commentId);
      if (page === store.commentsPage() && !isThere) {
        const behind = before.slice(index + 1).map(({ id }) => id);
        const next = comments.findIndex(({ id }) => behind.includes(id));
        const place = next < 0 ? comments.length : next;
        patchState(store, { comments: comments.toSpliced(place, 0, before[index]!) });
      }
      hooks.onError(failure);
    },

    async deleteReply(
      { commentId, parentId }: { commentId: number; parentId: number },
      hooks: Hooks,
    ): Promise<void> {
      const [, failure] = await toResultPair(deletion.execute({ commentId }));
      if (failure) return hooks.onError(failure);
      const comments = store
        .comments()
        .map((comment) =>
          comment.id === parentId
            ? { ...comment, replies: comment.replies.filter(({ id }) => id !== commentId) }
            : comment,
        );
      patchState(store, { comments });
      hooks.onSuccess();
    },
  })),

  withHooks({
    onInit(store, socket = inject(WebsocketService)) {
      if (!store.permissions.isLoggedIn()) return;
      socket
        .isUserOnline()
        .pipe(takeUntilDestroyed())
        .subscribe((isOnline) => patchState(store, { isOnline }));
    },
  }),
);
