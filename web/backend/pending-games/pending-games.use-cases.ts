/*
 * Binds four changes to games that await approval to `PendingGamesService`. The classes share one
 * pattern: `useCase` gets the port, a record of checks for the input, and the function that hands
 * the input to one method of the port. No class holds state or reads the result itself.
 */
import { Service } from '@angular/core';
import { complete, newVersions } from '@backend/upload/new-versions';
import { fileList, number, optional, password, text } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { PendingGamesService } from '@kernel/ports/pending-games.service';

/**
 * The port's `delete` takes its two values by position, so their order matters here.
 */
@Service()
export class DeletePendingGameUseCase extends useCase(
  PendingGamesService,
  { id: number, password: optional(password) },
  (pendingGamesService, { id, password }) => pendingGamesService.delete(id, password),
) {}

@Service()
export class DeletePendingGameImageUseCase extends useCase(
  PendingGamesService,
  { pendingGameId: number, imageName: text },
  (pendingGamesService, image) => pendingGamesService.deleteImage(image),
) {}

/**
 * The input goes on whole, so a field added to the checks reaches `updateImages` too.
 */
@Service()
export class UpdatePendingGameImagesUseCase extends useCase(
  PendingGamesService,
  { pendingGameId: number, images: fileList, attempt: optional(text) },
  (pendingGamesService, images) => pendingGamesService.updateImages(images),
) {}

/** Makes uploaded builds the ones that await approval. */
@Service()
export class UpdatePendingGameVersionUseCase extends useCase(
  PendingGamesService,
  { pendingGameId: number, ...newVersions },
  (pendingGamesService, builds) => pendingGamesService.updateGameVersion(complete(builds)),
) {}
