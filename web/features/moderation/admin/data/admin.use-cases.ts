/*
 * Defines one use case for each thing an administrator can read or change. Each names the
 * dependency it needs, the checks for its input and a function that passes the input on. The two
 * listings go to the query bus as queries, and the rest go to AdminService, so nothing here knows
 * about HTTP.
 */
import { Service } from '@angular/core';
import { must, number, optional, unchecked } from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import { QueryBus } from '@kernel/queries/query-bus';
import { GetGamesAdminQuery, GetUsersAdminQuery } from './admin.queries';
import type {
  ArticleEdit,
  GameEdit,
  NewArticle,
  NewEvent,
  NewGame,
  UserEdit,
} from './admin.records';
import { AdminService } from './admin.service';

/**
 * The braces are filled with the field's name: 5 as a name gives 'name must be a string'. Being
 * optional, a missing filter passes.
 */
const text = optional(must<string>('{} must be a string', (value) => typeof value === 'string'));
/**
 * Shared by both listings, which spread it beside their own filters. Page and limit are required,
 * id is not.
 */
const page = { page: number, limit: number, id: optional(number) };

/**
 * With autoProvided off it must be listed among the providers before it can be injected, as the
 * spec does. The same holds for every class below.
 */
@Service({ autoProvided: false })
export class GetUsersUseCase extends useCase(
  QueryBus,
  { filters: record({ name: text }), ...page },
  (bus, listing) => bus.execute(new GetUsersAdminQuery(listing)),
) {}

/**
 * Differs from the users' listing in its filter, which is title and not name.
 */
@Service({ autoProvided: false })
export class GetGamesUseCase extends useCase(
  QueryBus,
  { filters: record({ title: text }), ...page },
  (bus, listing) => bus.execute(new GetGamesAdminQuery(listing)),
) {}

/**
 * The article gets a type here but no rule for its fields, so its content is left to the form and
 * the server. The other creations and edits do the same.
 */
@Service({ autoProvided: false })
export class CreateArticleUseCase extends useCase(
  AdminService,
  { newArticle: unchecked<NewArticle>() },
  (admin, { newArticle }) => admin.createArticle(newArticle),
) {}

@Service({ autoProvided: false })
export class CreateGameUseCase extends useCase(
  AdminService,
  { newGame: unchecked<NewGame>() },
  (admin, { newGame }) => admin.createGame(newGame),
) {}

@Service({ autoProvided: false })
export class CreateEventUseCase extends useCase(
  AdminService,
  { newEvent: unchecked<NewEvent>() },
  (admin, { newEvent }) => admin.createEvent(newEvent),
) {}

@Service({ autoProvided: false })
export class EditArticleUseCase extends useCase(
  AdminService,
  { article: unchecked<ArticleEdit>() },
  (admin, { article }) => admin.editArticle(article),
) {}

/**
 * The edit carries the id and whichever of nick, email and role it has, and is passed on whole.
 */
@Service({ autoProvided: false })
export class EditUserUseCase extends useCase(
  AdminService,
  { user: unchecked<UserEdit>() },
  (admin, { user }) => admin.editUser(user),
) {}

@Service({ autoProvided: false })
export class EditGameUseCase extends useCase(
  AdminService,
  { game: unchecked<GameEdit>() },
  (admin, { game }) => admin.editGame(game),
) {}

/**
 * Deletions take a bare id, which has a rule of its own, unlike the records above.
 */
@Service({ autoProvided: false })
export class DeleteArticleUseCase extends useCase(
  AdminService,
  { articleId: number },
  (admin, { articleId }) => admin.deleteArticle(articleId),
) {}

/**
 * A text such as '3' is refused with 'userId must be a number', not converted.
 */
@Service({ autoProvided: false })
export class DeleteUserUseCase extends useCase(
  AdminService,
  { userId: number },
  (admin, { userId }) => admin.deleteUser(userId),
) {}

@Service({ autoProvided: false })
export class DeleteGameUseCase extends useCase(
  AdminService,
  { gameId: number },
  (admin, { gameId }) => admin.deleteGame(gameId),
) {}

/**
 * Takes the same checked userId as the deletion, but lifts the ban and keeps the account.
 */
@Service({ autoProvided: false })
export class UnbanUserUseCase extends useCase(
  AdminService,
  { userId: number },
  (admin, { userId }) => admin.unbanUser(userId),
) {}
