/*
 * Checks the input for creating, editing, deleting and listing game news, then calls
 * GameNewsService with the result. Creating and editing share one set of field checks and add
 * their own field to it.
 */
import { Service } from '@angular/core';
import { must, number, optional, string, text, unchecked, url } from '@backend/use-case/checks';
import { eagerUseCase, useCase } from '@backend/use-case/use-case';
import { GameNewsService } from '@kernel/ports/game-news.service';

/**
 * The braces in the message stand for the field name, as in 'gameId must be a valid number'. A
 * fraction such as 7.5 fails, and so does text or an integer too large to be held exactly.
 */
const id = must<number>('{} must be a valid number', Number.isSafeInteger);
const post = {
  gameId: id,
  url: optional(url),
  body: text,
  title: text,
  cover: unchecked<File | undefined>(),
};

@Service()
export class CreateGameNewUseCase extends useCase(
  GameNewsService,
  { ...post, attempt: optional(text) },
  (gameNewsService, post) => gameNewsService.create(post),
) {}

@Service()
export class EditGameNewUseCase extends useCase(
  GameNewsService,
  { gameNewId: id, ...post },
  (gameNewsService, post) => gameNewsService.edit(post),
) {}

@Service()
export class DeleteGameNewUseCase extends useCase(
  GameNewsService,
  { gameNewId: id },
  (gameNewsService, post) => gameNewsService.delete(post),
) {}

@Service()
export class GetGameNewsUseCase extends eagerUseCase(
  GameNewsService,
  {
    page: number,
    limit: number,
    filters: optional(({ title }: { title: string }) => ({
      title: text(string(title, 'title'), 'title'),
    })),
    gameId: unchecked<number | string>(),
    withoutBody: unchecked<boolean | undefined>(),
  },
  (gameNewsService, list) => gameNewsService.getGameNews(list),
) {}
