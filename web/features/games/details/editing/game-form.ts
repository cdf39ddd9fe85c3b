import type { WritableSignal } from '@angular/core';
import { form, max, maxLength, min, minLength, pattern, required } from '@angular/forms/signals';
import { NOT_BLANK } from '@kernel/forms/control-validators';
import type { GameDraft } from './game-draft';

/** What a game's fields take. Players need no form, so this comes with the first that is opened. */
export const gameForm = (draft: WritableSignal<GameDraft>) =>
  form(draft, (path) => {
    required(path.title);
    pattern(path.title, NOT_BLANK);
    maxLength(path.title, 60);
    required(path.shortDescription);
    pattern(path.shortDescription, NOT_BLANK);
    maxLength(path.shortDescription, 320);
    required(path.description);
    minLength(path.genre, 1);
    required(path.technologies.engine);
    minLength(path.technologies.technologies, 1);
    required(path.requirements.storage);
    min(path.teamSize, 1);
    max(path.teamSize, 10_000);
  });
